using Engine.Interface;

namespace GameCore.UI;

/// <summary>What only the tiles of chests do: their shadow deepens under a finger, and one of them may be marked as popular.</summary>
public sealed class ChestsShopItem : BoxPart, IPressHandler
{
    public required ButtonFace background;
    public SceneObject? popularChest;

    public void OnDownBackgroundStyle() => Cast(1);
    public void OnUpBackgroundStyle() => Cast(0.5f);
    public void OnPopularChestActive() => popularChest?.Active = true;

    public void OnPress(Pointer pointer) => OnDownBackgroundStyle();
    public void OnRelease(Pointer pointer) => OnUpBackgroundStyle();

    void Cast(float depth) => background.Look = background.Look with { Shadow = Color.Black.Fade(depth) };
}
