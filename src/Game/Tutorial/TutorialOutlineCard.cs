using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.Tutorial;

/// <summary>
/// A hand that shows what to do, again and again: it takes a copy of a card from the hand to its place on the field, or taps
/// something.
/// </summary>
public sealed class TutorialOutlineCard : BoxPart
{
    const float HandSize = 210;

    /// <summary>When the hand has come, has pressed, has arrived, has let go, and begins anew.</summary>
    const float Come = 0.25f, Pressed = 0.45f, Arrived = 1.35f, Gone = 1.75f, Round = 2.1f;

    /// <summary>The finger's tip within its picture.</summary>
    static readonly Vector2 tip = new(0.42f, 0.94f);

    static readonly Quaternion upsideDown = Angles.Rotation(0, 0, 180);

    static readonly ShapeLook ring = new(Palette.Sun.Fade(0.22f), 90) { RadiusShare = 0.5f, Rim = Color.White, RimWidth = 8, Dash = 30 };

    readonly float scale = Portraits.PageScale;
    readonly Image hand = Icon("hand", HandSize);
    readonly CardTile movingRect = new() { IsPlain = true, IsChosen = true };
    readonly CanvasGroup fading = new() { BlocksInput = false }, cardFading = new();
    readonly SceneObject target;

    Vector2 _startPosition;
    double startedAt;

    public TutorialOutlineCard()
    {
        target = Plate(ring).Named("Target").Pin(default, 0, 0, 190, 120);
        movingRect.With(cardFading);
        foreach (var part in (SceneObject[])[target, movingRect.Self, hand.Self]) part.Box().AnchorMin = part.Box().AnchorMax = default;
        hand.Box.Pivot = tip;
        _ = new SceneObject("Hint") { this, fading, target, movingRect, hand }.Stretch().Hidden();
    }

    /// <summary>The card that is shown how to play; none while nothing is.</summary>
    public CardObj? Slot { get; private set; }

    /// <summary>What is shown to tap; none while nothing is.</summary>
    public SceneObject? Tapped { get; private set; }

    /// <summary>Where it shall land.</summary>
    public Vector3 Place { get; private set; }

    /// <summary>Shows the way of a card to a place of the field.</summary>
    public void SetupCard(CardObj slot, Vector3 place)
    {
        CardFaces.Show(movingRect, slot.Card!);
        (Slot, Place, Tapped) = (slot, place, null);
        _startPosition = CenterOf(slot.Self);
        Begin(isDrag: true);
    }

    /// <summary>Taps an element, wherever it goes.</summary>
    public void SetupTap(SceneObject element)
    {
        if (Tapped == element) return;
        (Slot, Tapped) = (null, element);
        Begin(isDrag: false);
    }

    void Begin(bool isDrag)
    {
        (startedAt, fading.Alpha) = (World.Time.RealNow, 0);
        Self.Active = true;
        target.Active = movingRect.Self.Active = isDrag;
        hand.Self.LocalRotation = Quaternion.Identity;
    }

    public void StopAnimatingCard()
    {
        (Slot, Tapped) = (null, null);
        Self.Active = false;
    }

    /// <summary>The middle of an element, in units of the sheets.</summary>
    public static Vector2 CenterOf(SceneObject element)
    {
        var center = element.ToWorld(new(element.Box().Area.Center, 0));
        return new(center.X, center.Y);
    }

    protected override void OnUpdate()
    {
        var time = (float)((World.Time.RealNow - startedAt) % Round);
        fading.Alpha = Math.Min(Share(time, 0, Come), 1 - Share(time, Gone, Round));
        var press = Share(time, Come, Pressed) * (1 - Share(time, Arrived, Arrived + 0.15f));
        hand.Self.LocalScale = new(scale * (1.12f - 0.2f * press));
        if (Slot is not null) Drag(time);
        else if (Tapped.Exists()) Tap(Tapped, press);
        else StopAnimatingCard();
    }

    /// <summary>The finger leaves the words free. What lies at the foot of the screen is touched from above.</summary>
    void Tap(SceneObject element, float press)
    {
        var center = CenterOf(element);
        var isFromAbove = center.Y < HandSize * scale;
        var away = 0.68f * (element.ToWorld(new(element.Box().Area.Max, 0)).Y - center.Y) + 24 * (1 - press);
        hand.Box.AnchoredPosition = center + new Vector2(0, isFromAbove ? away : -away);
        hand.Self.LocalRotation = isFromAbove ? upsideDown : Quaternion.Identity;
    }

    void Drag(float time)
    {
        var way = Ease.InOutCubic.At(Share(time, Pressed, Arrived));
        var goal = BattleOverlay.PlaceOf(Place); // the view moves
        var finger = Vector2.Lerp(_startPosition, goal, way);
        hand.Box.AnchoredPosition = finger;
        movingRect.Box.AnchoredPosition = finger + new Vector2(0, 30 * way);
        movingRect.Self.LocalScale = new(scale * (0.89f - 0.45f * way));
        cardFading.Alpha = 0.9f * (1 - Share(time, Arrived, Arrived + 0.2f));
        target.Box().AnchoredPosition = goal;
        target.LocalScale = new(1 + 0.08f * MathF.Sin(time * 7) + 0.5f * Share(time, Arrived, Gone));
    }

    static float Share(float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);
}
