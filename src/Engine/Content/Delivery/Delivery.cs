using System.Security.Cryptography;

namespace Engine;

/// <summary>
/// Makes what is delivered out of the assets: a folder "packs" for a server, with a file for each pack, named by its hash,
/// and their catalogue; and a folder "assets" for the program, without them. What carries the label "Shipped" stays there, as do
/// tables, texts and fonts: they belong to the program that reads them.
/// </summary>
public static class Delivery
{
    public const string Catalogue = "catalogue.json", Shipped = "Shipped";

    public static IReadOnlyList<PackEntry> Write(string assets, string target)
    {
        var (packs, thin) = (Path.Combine(target, "packs"), Path.Combine(target, "assets"));
        Directory.CreateDirectory(packs);
        var entries = PackFolder.At(assets).Catalogue.Packs.Where(pack => pack.Files.Count > 0).Select(pack =>
        {
            var paths = pack.Files.SelectMany(file => new[] { file.Path, file.Table }).OfType<string>().ToList();
            var parts = paths.Select(path => new PackPart(path, new FileInfo(Path.Combine(assets, path)).Length)).ToArray();
            return new PackEntry(pack.Name, [.. pack.Labels], pack.Labels.Contains(Shipped) ? null : Pack(paths), parts);
        }).ToList();
        var delivered = entries.Where(entry => entry.Hash is not null).SelectMany(entry => entry.Parts).Select(part => part.Path).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(assets, "*", SearchOption.AllDirectories))
        {
            var path = Path.GetRelativePath(assets, file);
            if (delivered.Contains(path.Replace('\\', '/'))) continue;
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(thin, path))!);
            File.Copy(file, Path.Combine(thin, path), overwrite: true);
        }
        var catalogue = PackEntry.Write(entries);
        foreach (var folder in (string[])[packs, thin]) File.WriteAllText(Path.Combine(folder, Catalogue), catalogue);
        return entries;

        string Pack(IEnumerable<string> paths)
        {
            var unnamed = Path.Combine(packs, "unnamed");
            string hash;
            using (var pack = File.Create(unnamed))
            {
                foreach (var path in paths)
                {
                    using var file = File.OpenRead(Path.Combine(assets, path));
                    file.CopyTo(pack);
                }
                pack.Position = 0;
                hash = Convert.ToHexStringLower(SHA256.HashData(pack));
            }
            File.Move(unnamed, Path.Combine(packs, hash), overwrite: true);
            return hash;
        }
    }
}
