/*
 * Loads font files on first use and keeps each face under its name until disposal. For keeps a
 * letter in the text's own face where it can, and otherwise searches the fallbacks in the order
 * the constructor read them. Faces found that way share one dictionary with those asked for by
 * name.
 */
using System.Globalization;

namespace Engine.Interface;

/// <summary>The fonts of a world by their file's name. Every text finds letters that its own font lacks in others.</summary>
public sealed class Fonts : IDisposable
{
    public const string Default = "Baloo2_800ExtraBold";

    readonly Dictionary<string, FontFace> faces = [];
    /// <summary>
    /// Null is kept too, so a letter that no fallback has is searched for only once.
    /// </summary>
    readonly Dictionary<int, FontFace?> helpers = [];
    readonly List<(string Name, float Bolder)> fallbacks = [];
    readonly Settings assets = World.Current.Settings;

    public Fonts()
    {
        foreach (var line in (assets.Text("fonts/fallbacks.txt") ?? "").Split('\n', StringSplitOptions.TrimEntries))
        {
            if (line.Length == 0 || line[0] == '#') continue;
            // "Name 0.02" widens that font's strokes by 0.02 em; without a second word it is 0.
            var words = line.Split(' ');
            fallbacks.Add((words[0], words.Length > 1 ? float.Parse(words[1], CultureInfo.InvariantCulture) : 0));
        }
    }

    public static Fonts Current => World.Current.Slot<Fonts>();

    public FontFace this[string name]
    {
        get
        {
            if (name.Length == 0) name = Default;
            return faces.TryGetValue(name, out var face) ? face : Load(name, 0);
        }
    }

    /// <summary>The font to take a letter from in a text of another font.</summary>
    internal FontFace For(int letter, FontFace own)
    {
        // Control characters and icons stay in the text's own font, even if it lacks them.
        if (letter is < ' ' or Markup.Icon || own.Has(letter)) return own;
        if (!helpers.TryGetValue(letter, out var helper)) helpers[letter] = helper = Search(letter);
        return helper ?? own;
    }

    FontFace? Search(int letter)
    {
        foreach (var (name, bolder) in fallbacks)
        {
            var face = faces.TryGetValue(name, out var known) ? known : Load(name, bolder);
            if (face.Has(letter)) return face;
        }
        return null;
    }

    FontFace Load(string name, float bolder)
    {
        var path = assets.File($"fonts/{name}.ttf");
        if (!File.Exists(path)) throw new FileNotFoundException($"There is no font {name}.", path);
        // The first load of a name settles its widening, as later lookups get this face.
        return faces[name] = new FontFace(path, bolder);
    }

    public void Dispose()
    {
        foreach (var face in faces.Values) face.Dispose();
        faces.Clear();
    }
}
