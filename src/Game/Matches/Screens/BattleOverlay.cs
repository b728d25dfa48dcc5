using _Utilities;
using CameraSystem;
using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The sheet between field and controls: words that belong to places of the field.</summary>
public sealed class BattleOverlay : SerializedFieldsSingleton<BattleOverlay>
{
    /// <summary>Where a point of the field appears on the sheet.</summary>
    public static Vector2 PlaceOf(Vector3 point)
    {
        if (CameraManager.Instance.MainCamera is not { } camera) return default;
        var seen = camera.WorldToScreen(point);
        return new Vector2(seen.X, seen.Y) * (Canvas.DesignWidth / camera.Pixels.X);
    }

    /// <summary>Lets words rise from a place of the field.</summary>
    public static void Float(string words, Vector3 point)
    {
        if (Instance is not { } sheet) return;
        var price = Row(words);
        sheet.World.Spawn(price, sheet.Self);
        price.Pin(default, PlaceOf(point).X - 70, PlaceOf(point).Y, 140, 70);
        price.LocalScale = new(0.5f);
        price.ScaleTo(1, 0.18f, Ease.OutBack).RealTime();
        var place = price.Box().AnchoredPosition;
        price.SlideTo(place + new Vector2(0, 110), 0.9f, Ease.OutCubic).RealTime().Then(price.Destroy);
        price.FadeGroupTo(0, 0.3f).Delay(0.6f).RealTime();
    }

    static SceneObject Row(string words) => Elements.Row(2,
        new CanvasGroup { BlocksInput = false }, Icon("shard", 64), Label(words, 54, Letters.Outlined)).Named("Price");
}

/// <summary>Says over the ghosts what they will be.</summary>
public sealed class GhostLabel : SerializedFieldsSingleton<GhostLabel>
{
    readonly Text name = Label("", 36, Letters.Outlined), level = Label("", 28, Letters.Outlined);

    public GhostLabel() =>
        _ = new SceneObject("GhostLabel") { this, name.Pin(new(0.5f, 1), 0, 0).Hidden(), level.Pin(new(0.5f, 0), 0, 0).Hidden() }.Sized(400, 84);

    public void Show(Card card)
    {
        name.Value = CardFaces.NameOf(card);
        name.Self.Active = true;
        var known = InventoryManager.Instance?.GetCardLevel(card.Name) ?? 0;
        level.Self.Active = known > 0; // a match against the game itself has no cards of the player's own
        if (known > 0) level.Value = Texts.Current["Common.Level"].Replace("{LVL}", $"{known}");
    }

    public void MoveTo(Vector3 target)
    {
        var place = BattleOverlay.PlaceOf(target);
        Self.Pin(default, place.X - 200, place.Y + 112, 400, 84);
    }

    public void Hide() => name.Self.Active = level.Self.Active = false;
}
