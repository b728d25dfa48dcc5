/*
 * Checks how packs are written on the server's side, fetched in pieces, verified, repaired and
 * updated on the client's side. Delivery.Write turns the asset folder into packs and a shipped
 * part under the target folder; Store then makes a client whose line is a plain function that
 * reads those packs and notes each request. Stores made in one test share the cache folder and the
 * list of requests, so a second store stands for a later start or another game.
 */
using Engine.Graphics;

namespace Engine.Tests;

/// <summary>Packs on their way from a server's folder, over a line that does what it likes.</summary>
public class DeliveryTests : ContentWorld
{
    readonly string target = Directory.CreateTempSubdirectory("delivery").FullName;
    readonly List<string> asked = [];

    public DeliveryTests()
    {
        // The prefixes below overlap: the knight fits pictures/cards/ and pictures/ alike, yet
        // goes into "cards" and not into the shipped pack, which is listed last.
        Picture("pictures/logo.png", 10, 10);
        Picture("pictures/cards/knight.png", 40, 40);
        Picture("pictures/menu/bar.png", 20, 20);
        File.WriteAllText(Path.Combine(folder, "packs.json"), """
            [
              { "name": "cards", "labels": ["Cards"], "files": ["pictures/cards/"] },
              { "name": "menu", "labels": ["Menu"], "files": ["pictures/menu/"] },
              { "name": "first", "labels": ["Shipped"], "files": ["pictures/"] }
            ]
            """);
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(target, recursive: true);
    }

    string PacksFolder => Path.Combine(target, "packs");
    string Cache => Path.Combine(target, "cache");

    /// <summary>
    /// Each request is answered with at most bytesEachTime bytes from the place asked for. With 30,
    /// the line breaks off after 30 bytes and the client has to ask again from there. An empty name
    /// stands for the catalogue.
    /// </summary>
    RemotePacks Store(int bytesEachTime = int.MaxValue) => new(Path.Combine(target, "assets"), Cache)
    {
        Open = (name, from, _) =>
        {
            asked.Add($"{name} {from}");
            var file = File.ReadAllBytes(Path.Combine(PacksFolder, name.Length > 0 ? name : Delivery.Catalogue));
            var rest = file.AsSpan((int)from);
            return Task.FromResult<Stream>(new MemoryStream(rest[..Math.Min(rest.Length, bytesEachTime)].ToArray()));
        },
    };

    static Pack Named(RemotePacks packs, string name) => packs.Catalogue.Packs.Single(pack => pack.Name == name);

    [Fact]
    public async Task A_pack_comes_in_pieces_and_is_whole_in_the_end()
    {
        Delivery.Write(folder, target);
        var packs = Store(bytesEachTime: 30);
        var (first, cards) = (Named(packs, "first"), Named(packs, "cards"));
        Assert.True(packs.Has(first));
        Assert.False(packs.Has(cards));
        Assert.False(File.Exists(Path.Combine(target, "assets/pictures/cards/knight.png")));

        var lengths = new List<long>();
        await packs.Fetch(cards, lengths.Add);
        // Sorting changes nothing, so the reported progress never falls back; its last value is
        // the size of the whole pack.
        Assert.Equal(lengths.Order(), lengths);
        Assert.Equal(cards.Size, lengths[^1]);
        Assert.Equal($"{cards.Hash} 30", asked[1]); // went on where it had broken off

        // A new store over the same cache: the knight must come out of the fetched pack and the
        // logo out of the shipped folder.
        using var client = Open(new() { Packs = Store() });
        var picture = client.Content.Load<Texture>("pictures/cards/knight");
        var logo = client.Content.Load<Texture>("pictures/logo");
        client.Step();
        Assert.Equal((40, 10), (picture.Result!.Width, logo.Result!.Width));
    }

    [Fact]
    public async Task What_was_tampered_with_is_refused_and_fetched_anew()
    {
        Delivery.Write(folder, target);
        var packs = Store();
        var cards = Named(packs, "cards");
        var file = Path.Combine(PacksFolder, cards.Hash);
        var bytes = File.ReadAllBytes(file);
        // Only the last byte is turned over and the length stays the same, so the damage shows in
        // the content alone.
        File.WriteAllBytes(file, [.. bytes[..^1], (byte)~bytes[^1]]);
        await Assert.ThrowsAsync<InvalidDataException>(() => packs.Fetch(cards, static _ => { }));
        Assert.False(packs.Has(cards));
        File.WriteAllBytes(file, bytes);
        await packs.Fetch(cards, static _ => { });
        Assert.True(packs.Has(cards));
    }

    [Theory]
    [InlineData(5)] // cut short
    [InlineData(int.MaxValue)] // only a part of it is wrong
    public async Task A_pack_that_the_disk_has_damaged_is_fetched_anew(int length)
    {
        Delivery.Write(folder, target);
        var packs = Store();
        var cards = Named(packs, "cards");
        await packs.Fetch(cards, static _ => { });
        var file = Path.Combine(Cache, cards.Hash);
        var bytes = File.ReadAllBytes(file);
        // Turns over every byte and then cuts. With 5, five bytes remain; with the largest int
        // nothing is cut, so the length is right and only the content is wrong.
        File.WriteAllBytes(file, [.. bytes.Select(static one => (byte)~one).Take(length)]);

        using var client = Open(new() { Packs = Store() });
        var picture = client.Content.Load<Texture>("pictures/cards/knight");
        // The load has to fetch the pack anew, which takes more than one step. After 500 steps the
        // test gives up, and the missing result makes it fail.
        for (var step = 0; step < 500 && !picture.IsDone; step++)
        {
            client.Step();
            await Task.Delay(5, TestContext.Current.CancellationToken);
        }
        Assert.Equal(40, picture.Result!.Width);
        // The damaged file in the cache has been replaced, not merely passed over.
        Assert.Equal(bytes, File.ReadAllBytes(file));
    }

    [Fact]
    public async Task A_changed_picture_costs_only_its_own_pack()
    {
        Delivery.Write(folder, target);
        var packs = Store();
        foreach (var name in (string[])["cards", "menu"]) await packs.Fetch(Named(packs, name), static _ => { });
        var old = Named(packs, "menu").Hash;
        Assert.Empty(await packs.FindUpdates());

        // The small logo takes the place of the menu's picture, so the content of "menu" changes
        // and that of "cards" does not.
        File.Copy(Path.Combine(folder, "pictures/logo.png"), Path.Combine(folder, "pictures/menu/bar.png"), overwrite: true);
        var changed = Directory.CreateTempSubdirectory("changed").FullName; // a program reads its own assets only once
        // Directory.Move wants a target that does not exist; the folder was made only to get a
        // free name. The assets are moved back later, as Dispose deletes them at their old place.
        Directory.Delete(changed);
        Directory.Move(folder, changed);
        Delivery.Write(changed, target);
        Directory.Move(changed, folder);
        await packs.Update(await packs.FindUpdates(), clearUnused: true);
        Assert.True(packs.Has(Named(packs, "cards")));
        // The update brings the new catalogue and clears the old menu file, but does not fetch the
        // new pack.
        Assert.False(packs.Has(Named(packs, "menu")));
        Assert.False(File.Exists(Path.Combine(Cache, old)));
        Assert.Equal(Named(packs, "menu").Hash, Named(Store(), "menu").Hash); // also after the next start
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    public void A_catalogue_that_the_disk_has_damaged_keeps_nobody_from_playing(string rest)
    {
        Delivery.Write(folder, target);
        var kept = Path.Combine(Directory.CreateDirectory(Cache).FullName, Delivery.Catalogue);
        File.WriteAllText(kept, rest);
        // A date in the future makes the damaged catalogue newer than the one just written, so it
        // cannot be passed over for its age. An empty text is not JSON at all, while "null" is
        // valid JSON without a list; both must lead back to the three shipped packs.
        File.SetLastWriteTimeUtc(kept, DateTime.UtcNow.AddDays(1));
        Assert.Equal(3, Store().Catalogue.Packs.Count);
        Assert.False(File.Exists(kept));
    }

    [Fact]
    public async Task A_pack_that_two_games_want_comes_once()
    {
        Delivery.Write(folder, target);
        var (one, other) = (Store(bytesEachTime: 30), Store(bytesEachTime: 30));
        await Task.WhenAll(one.Fetch(Named(one, "cards"), static _ => { }), other.Fetch(Named(other, "cards"), static _ => { }));
        // Both stores write to one list. Had each fetched the pack for itself, the same name and
        // starting place would stand there twice.
        Assert.Equal(asked.Distinct().Count(), asked.Count);
    }

    [Fact]
    public async Task What_has_no_room_is_not_begun()
    {
        Delivery.Write(folder, target);
        var file = Path.Combine(target, "assets", Delivery.Catalogue);
        // Gives each pack a further part of 2 to the power of 60 bytes, over a billion gigabytes,
        // which no disk has free. The catalogue must be changed before the store reads it.
        File.WriteAllText(file, PackEntry.Write(PackEntry.Read(File.ReadAllText(file))
            .Select(entry => entry with { Parts = [.. entry.Parts, new($"{entry.Name}/film", 1L << 60)] })));
        var packs = Store();
        await Assert.ThrowsAsync<NoRoomException>(() => packs.Fetch(Named(packs, "cards"), static _ => { }));
        // The room is checked before the first request, so nothing was asked for.
        Assert.Empty(asked);
    }
}
