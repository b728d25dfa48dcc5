using Engine.Graphics;

namespace Game.Presentation;

/// <summary>His hammer burns when he brings it down, and freezes when he whirls about.</summary>
public sealed class VeskarTorhaldAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    ParticleSystem attackParticle1 = null!, attackParticle2 = null!;

    public override void Equip(SceneObject body, UnitRecord record)
    {
        var blade = body.FindInAllChildren("weapon")!;
        var tip = new Vector3(0, blade.Get<MeshRenderer>()?.Mesh.OrNone()?.Box.Max.Y * 0.85f ?? 1, 0);
        (attackParticle1, attackParticle2) = (Trail("FireSwing"), Trail("IceSwing"));
        animator!.On("EnableParticle1", attackParticle1.Play).On("DisableParticle1", () => attackParticle1.Stop())
            .On("EnableParticle2", attackParticle2.Play).On("DisableParticle2", () => attackParticle2.Stop());

        ParticleSystem Trail(string name)
        {
            var trail = EffectFiles.Trail(name);
            trail.PlaysAtStart = false;
            blade.Add(trail.Self.At(tip));
            return trail;
        }
    }
}
