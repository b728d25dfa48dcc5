using Engine.Graphics;

namespace Game.Presentation;

/// <summary>
/// The fall of a tower or a main base: a flash, blasts while it sinks, dust, and the rubble that stays. It outlives the
/// unit, which the server may remove at once.
/// </summary>
sealed class Collapse : Scenelet
{
    /// <summary>A blast so many seconds after the last one, at a place of the figure.</summary>
    readonly record struct Blow(float After, string Effect, Vector3 Place);

    static readonly Blow[] tower =
    [
        new(0, "TowerFall", new(0, 2.6f, 0)), new(0.3f, "SmallBlast", new(-0.8f, 1.5f, -0.7f)),
        new(0.3f, "SmallBlast", new(0.9f, 1.1f, -0.8f)), new(0.3f, "Dust", default), new(0.3f, "Dust", default),
    ];

    static readonly Blow[] mainBase =
    [
        new(0, "CrystalBurst", new(0, 4.4f, 0)), new(0.15f, "BaseBlast", new(0, 1.6f, 0)), new(0.3f, "SmallBlast", new(-1.4f, 1.6f, -1)),
        new(0.25f, "SmallBlast", new(1.5f, 1.2f, -1)), new(0.2f, "Dust", default), new(0.3f, "Dust", default),
    ];

    bool isMine, isBase;

    /// <summary>Takes over the figure of a unit that has fallen.</summary>
    public static void Begin(SceneObject figure, bool isMine, bool isBase)
    {
        var fall = World.Current.Spawn(new SceneObject("Collapse") { new Collapse { isMine = isMine, isBase = isBase } }.At(figure.Position));
        figure.SetParent(fall);
        foreach (var renderer in figure.GetAll<Renderer>()) Flash(renderer);
    }

    protected override void OnStart() => StartRoutine(Fall());

    static void Flash(Renderer renderer)
    {
        renderer.Material.SetKeyword("_EMISSION", true);
        renderer.Material.SetColor("_EmissionColor", Color.White);
        renderer.PaintTo("_EmissionColor", default, 0.22f, Ease.InQuad);
    }

    IEnumerator<Wait> Fall()
    {
        foreach (var (after, effect, place) in isBase ? mainBase : tower)
        {
            if (after > 0) yield return Wait.Seconds(after);
            Effect.Spawn(effect, Self.Position + place, Quaternion.Identity)?.Get<Effect>()?.Wear(isEnemy: !isMine);
        }
        Rubble.Leave(Self.Position, isBase ? 2.5f : 1.7f, isMine);
        Self.Destroy();
    }
}
