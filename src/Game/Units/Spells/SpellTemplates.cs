using Buffs;
using Game.Presentation;

namespace Units;

/// <summary>What each spell and buff is made of. How strong it is stands in the table of cards.</summary>
public static class SpellTemplates
{
    static readonly Vector3[] about = [new(0.8f, 0, 0), new(-0.8f, 0, 0), new(0, 0, 0.8f), new(0, 0, -0.8f), default];

    /// <summary>The behaviour, and the piece of the effects' model that is seen of it.</summary>
    static readonly Dictionary<string, (Func<Scenelet> Behaviour, string? Piece, string? Brings)> all = new()
    {
        ["Fireball"] = (() => new FireballController { travelSpeed = 14 }, "fireball", null),
        ["ToxicBomb"] = (() => new DOTBombController { travelSpeed = 14 }, "bomb", null),
        ["EMPBomb"] = (() => new EMPBombController { travelSpeed = 14 }, "bomb", null),
        ["GiantBomb"] = (() => new GiantBombController { travelSpeed = 10, passengers = new("Mini_Razud", 2, about) }, "bomb", "Mini_Razud"),
        ["RocketBarrage"] = (() => new RocketBarrageController { travelSpeed = 8 }, "rocket", null),
        ["Arrows"] = (() => new DOTArrowsController { travelSpeed = 16 }, null, null),
        ["AirStrike"] = (() => new AirStrikeController { travelSpeed = 16 }, null, null),
        ["BarbarianBarrel"] = (() => new BarbarianBarrelController { travelSpeed = 4, passengers = new("Barbarians", 1, Vector3.Zero) },
            null, "Barbarians"),
        ["TheLog"] = (() => new TheLogController { travelSpeed = 5, _firstHeight = 1.5f }, null, null),
        ["OrbitalStrike"] = (() => new OrbitalStrikeController { travelSpeed = 1.5f }, null, null),

        ["Adrenaline"] = (() => new Adrenaline(), null, null),
        ["Fury"] = (() => new Fury(), null, null),
        ["MedKit"] = (() => new MedKit(), null, null),
        ["Zap"] = (() => new Zap(), null, null),
    };

    public static IReadOnlyCollection<string> Names => all.Keys;

    /// <summary>Spells that no card casts, and cards that cast none.</summary>
    public static IEnumerable<string> Check(World world)
    {
        var cards = GameTables.Of(world.Options.AssetFolder).Cards.Where(card => card.Plays is "Spell" or "Buff").ToList();
        foreach (var name in Names.Except(cards.Where(card => card.Cost > 0).Select(card => card.Name)))
            yield return $"{name}: no playable card casts it.";
        foreach (var card in cards)
        {
            if (!all.ContainsKey(card.Name)) yield return $"{card.Name}: there is no such spell.";
            if (card.Count != 1) yield return $"{card.Name}: a spell has one place.";
        }
    }

    public static string KeyOf(string spell) => $"spells/{spell}";

    /// <summary>The unit that a spell puts on the field.</summary>
    public static string? UnitOf(string spell) => all.GetValueOrDefault(spell).Brings;

    public static void Define(World world)
    {
        foreach (var (name, (behaviour, piece, brings)) in all)
        {
            var isSeen = !world.Options.IsHeadless;
            world.Content.Define(KeyOf(name), () =>
            {
                var spell = new SceneObject { new ServerStatController(), behaviour() };
                if (!isSeen) return spell;
                if (piece is not null) spell.Add(ShotRecord.Body(world, piece, 2));
                SpellLooks.Dress(name, spell);
                spell.Add(new UnitSoundModule { usedUnitAudioProfile = UnitSounds.Find(world, name) });
                return spell;
            }, isSeen ? SpellLooks.Needs(name) : []);
        }
    }
}
