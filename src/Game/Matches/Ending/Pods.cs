using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The place of a crown or a tower: an empty bed until one has been earned.</summary>
public sealed class Pod
{
    readonly SceneObject light;
    readonly Shape disc = new(new(Color.White, 200));
    readonly Image image;
    readonly Sparks sparks = new();

    public Pod(string icon, float size)
    {
        image = Icon(icon, size);
        light = Glow("#FFF1B0C0").Sized(size * 1.5f, size * 1.5f).Self.Hidden();
        PodTransform = Layer("Prize", light, disc.Sized(size * 1.04f, size * 1.04f).Hidden(), image).Hidden();
        var bed = Icon($"{icon}_plain", size * 0.84f).Tinted(Color.White.Fade(0.22f));
        bed.Look = new(Color.White) { Cover = Color.White };
        Place = Layer("Pod", bed,
            sparks.Sized(size * 2, size * 2), PodTransform).Sized(size, size);
    }

    public SceneObject Place { get; }
    public SceneObject PodTransform { get; }

    /// <summary>Crowns shine; towers only stand.</summary>
    public void EnablePodImage(bool withLight) => (PodTransform.Active, light.Active) = (true, withLight);

    public void PlayPodParticleSystem() => sparks.Play();

    /// <summary>Shows whose it is: by the ground that it stands on, and the colour of its sparks.</summary>
    public void Paint(bool isOwn)
    {
        disc.Look = (isOwn ? Looks.Own : Looks.Foe) with { RadiusShare = 0.5f, Radius = 200 };
        disc.Self.Active = true;
        image.Self.LocalScale = new(0.8f);
        sparks.Color = isOwn ? Palette.Own : Palette.Foe;
    }
}

/// <summary>A side's places, side by side on a plate in its colour.</summary>
public sealed class Pods
{
    readonly Sparks sparks = new();

    public Pods(bool isOwn)
    {
        PodsArray = [new("crown", 190), new("crown", 190), new("crown", 190)];
        PodsParent = Plate(isOwn ? Looks.Own : Looks.Foe, sparks.Sized(1100, 1100),
            Row(24, [.. PodsArray.Select(static pod => pod.Place)])).Named("Pods").Sized(736, 264).Hidden();
    }

    public IReadOnlyList<Pod> PodsArray { get; }
    public SceneObject PodsParent { get; }

    public IEnumerator<Wait> EnableParentAndPlayAnimation()
    {
        PodsParent.Active = true;
        PodsParent.LocalScale = new(0.001f);
        yield return PodsParent.ScaleTo(1, 0.2f).RealTime();
        yield return PodsParent.PunchScale(0.2f, 0.1f, 2, 0.5f, Ease.InBounce).RealTime();
        sparks.Play();
    }
}
