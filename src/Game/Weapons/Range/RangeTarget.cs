using Engine.Graphics;
using Engine.Physics;
using Game.Presentation;
using TagSystem;

namespace WeaponSystem;

/// <summary>
/// Something to shoot at: it flinches, and when it has had enough it falls or bursts, and is back after a while.
/// </summary>
public sealed class RangeTarget : Scenelet
{
    const float SecondsAway = 3;
    static readonly Vector3 barOverDummy = new(0, 2.9f, 0), barOverBalloon = new(0, 2.4f, 0);

    public required HpController Health { get; init; }

    /// <summary>What swings and falls about its foot; a balloon has none and bursts.</summary>
    public SceneObject? Body { get; init; }

    /// <summary>Where its health is shown.</summary>
    public Vector3 BarPlace { get; init; }

    /// <summary>How often it has been beaten.</summary>
    public int Falls { get; private set; }

    public static SceneObject Dummy()
    {
        var model = Paint("models/range_dummy");
        var body = model.Find("foot/body")!;
        return Build(model, body, 60, barOverDummy,
            new BoxCollider { Center = new(0, 1.4f, 0), Size = new(1, 2.5f, 0.8f), Layer = Layers.Units });
    }

    public static SceneObject Balloon()
    {
        var balloon = Build(Paint("models/range_balloon"), null, 30, barOverBalloon,
            new SphereCollider { Center = new(0, 1, 0), Radius = 0.85f, Layer = Layers.Units });
        balloon.Add(new Bobbing3D());
        return balloon;
    }

    static SceneObject Build(SceneObject model, SceneObject? body, float health, Vector3 bar, Collider shape)
    {
        var hp = new HpController { maxHp = health, targetTypes = [new NpcTypeTag { Name = "Enemy" }], damageTypesEffected = [DamageType.Melee] };
        return new SceneObject("Target") { hp, shape, new RangeTarget { Health = hp, Body = body, BarPlace = bar }, model };
    }

    static SceneObject Paint(string model)
    {
        var paint = new Material(Shader.Diffuse)
        {
            MainTexture = World.Current.Content.Get<Texture>("models/palette"), TextureOffset = new(0, 0.25f), // the enemy's colours
        };
        return World.Current.Content.Get<Model>(model).Build(paint);
    }

    protected override void OnCreated()
    {
        Health.OnTakeDamage += Flinch;
        Health.OnDeath += Fall;
    }

    void Flinch()
    {
        if (Body is null) return;
        Effect.Spawn("StrawHit", Self.Position + new Vector3(0, 1.3f * Self.LocalScale.Y, -0.4f), Quaternion.Identity);
        if (!Health.IsDead) Body.PunchRotation(new(-12, 0, 0), 0.5f, vibrato: 2);
    }

    void Fall()
    {
        Falls++;
        if (Body is null)
        {
            Effect.Spawn("BalloonBurst", Self.ToWorld(new(0, 1, 0)), Quaternion.Identity);
            foreach (var part in Self.Children) part.Active = false;
        }
        else Body.TurnTo(new(-86, 0, 0), 0.3f, Ease.InQuad);
        Delay(SecondsAway, Return);
    }

    void Return()
    {
        if (Body is not null) Body.TurnTo(default, 0.4f, Ease.OutBack);
        else
            foreach (var part in Self.Children)
            {
                part.Active = true;
                part.LocalScale = default;
                part.ScaleTo(1, 0.4f, Ease.OutBack);
            }
        Health.ResetHpController();
    }

    /// <summary>Hangs in the air and never quite still.</summary>
    sealed class Bobbing3D : Scenelet
    {
        Vector3 rest;

        protected override void OnStart() => rest = Self.Position;

        protected override void OnUpdate()
        {
            var time = (float)(World.Time.Now % 1000) + rest.X;
            Self.Position = rest + new Vector3(0.5f * MathF.Sin(time * 0.5f), 0.3f * MathF.Sin(time), 0);
        }
    }
}
