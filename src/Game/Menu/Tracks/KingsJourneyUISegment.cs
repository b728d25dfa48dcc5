/*
 * Builds the row of one level in the king's journey: its medal, its rewards side by side and, at
 * the right end, a mark for the state. The state alone picks colours, medal and mark; the claim is
 * used only by the button of a level that waits.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A level of the journey, with its rewards.</summary>
static class KingsJourneyUISegment
{
    static readonly ShapeLook
        later = Looks.Pale.OnPaper() with { Radius = 44, RadiusShare = 0, LipShare = 0, LipHeight = 10, Glint = default, Sheen = default },
        now = Looks.Sun with { Radius = 44, RadiusShare = 0, LipShare = 0, LipHeight = 10, RimWidth = 6, Glint = default, Sheen = default },
        had = new(Palette.Well.Fade(0.5f), 44) { Edge = Palette.Shadow.Fade(0.25f), EdgeHeight = 4 };

    public static SceneObject Build(ExperienceLevelPointDto level, DayState state, Func<Task> claim)
    {
        var (look, letters) = state switch
        {
            DayState.Collect => (now, Letters.Dark),
            DayState.Collected => (had, new("#D9CDFB")),
            _ => (later, Letters.Dark),
        };
        // Only a locked level gets the medal of what is ahead; the number comes back separately,
        // so that it can be enlarged.
        var medal = Medal($"{level.ExperienceLevel}", state == DayState.Locked ? MedalLook.Ahead : MedalLook.Level, out var number);
        var row = Plate(look, medal.At(20, 36, 132, 132)).Named($"Level{level.ExperienceLevel}");
        number.FontSize = 54;
        for (var i = 0; i < level.RewardItems.Count; i++)
        {
            var gift = level.RewardItems[i];
            // Each gift takes 176, starting at 172 behind the medal. Three end at 700, and the
            // button begins at 768, so a fourth would run into it.
            row.With(Layer("Gift", state == DayState.Collected ? new CanvasGroup { Alpha = 0.6f } : null,
                Gifts.Picture(gift, 132).Pin(new(0.5f, 1), 0, 2, 132, 132),
                Label(Gifts.Amount(gift), 36, letters).Pin(new(0.5f, 0), 0, 8)).At(172 + i * 176, 14, 176, 176));
        }
        // The three marks differ in width, and their distances from the edge keep their middles
        // nearly in line, about 146 from the right.
        return row.With(state switch
        {
            DayState.Collect => Button("Chests.Collect", Looks.Leaf.OnPaper(), claim).Named("Collect").Pin(new(1, 0.5f), -32, 4, 232, 104),
            DayState.Collected => Gifts.Tick(84).Pin(new(1, 0.5f), -104, 0, 84, 84),
            _ => Icon("sign_lock", 60).Tinted("#8E7AC4").Pin(new(1, 0.5f), -116, 4, 60, 60),
        }).Sized(1032, 204);
    }
}
