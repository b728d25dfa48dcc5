using Engine.Interface;
using VelnorHttpService.Velnor.CardService.Dto;

namespace Game.Look;

/// <summary>The light around a card that stands in the middle of everything: from its glow to the edges of the screen.</summary>
public static class Stages
{
    static readonly Gradient[] lights =
    [
        Light("#FFFFFF", "#9FB2E2", "#5A6FB0", "#34306F"), Light("#E6FFD0", "#58CC62", "#15803F", "#154B5E"),
        Light("#D8F1FF", "#4C9BFF", "#1F4FD0", "#2A2A9A"), Light("#F6DCFF", "#B06BFA", "#7430D0", "#42209A"),
        Light("#FFF2BC", "#FFB638", "#F26A1B", "#B02F4E"), Light("#FFE0EC", "#FF6FA5", "#D02468", "#6A1F7A"),
    ];

    public static Gradient Of(CardRarityType rarity) => lights[(int)rarity];

    static Gradient Light(Color glow, Color near, Color far, Color edge) =>
        new((0, glow), (0.32f, near), (0.66f, far), (1, edge));
}
