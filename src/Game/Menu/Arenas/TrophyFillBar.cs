using Engine.Interface;
using GameCore.ProfileSystem;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>The arena that the player is in at a glance: a piece for each step of its road.</summary>
public sealed class TrophyFillBar : BoxPart
{
    /// <summary>Of an arena.</summary>
    const int Pieces = 6;
    const float Gap = 6;

    readonly TrophyFillerController[] trophyFillerController = [.. Enumerable.Range(0, Pieces).Select(static _ => new TrophyFillerController())];

    public TrophyFillBar() => Layer("Trophies", [this, new LineLayout { Spacing = Gap }, .. trophyFillerController]);

    public void SetBarEnable()
    {
        const int arena = Pieces * TrophyFillerController.Trophies;
        var start = (ProfileManager.Instance.MyProfileInfo?.CurrentTrophies ?? 0) / arena * arena;
        foreach (var piece in trophyFillerController)
        {
            piece.minTrophyCount = start;
            piece.SetBarEnable();
            start = piece.MaxTrophy;
        }
    }
}
