using System.Collections.Concurrent;

namespace Engine.Graphics;

/// <summary>What can be set in motion on the stage, besides what every object has.</summary>
public static class StageAspects
{
    static readonly ConcurrentDictionary<string, Aspect<Renderer>> properties = new();

    /// <summary>A colour, vector or number of a renderer's own material, by its name.</summary>
    public static Aspect<Renderer> Property(string name) => properties.GetOrAdd(name, static name => new(
        renderer => name.EndsWith("Color", StringComparison.Ordinal)
            ? renderer.Material.GetColor(name).ToVector()
            : renderer.Material.GetVector(name),
        (renderer, value) => renderer.Material.SetVector(name, value)));

    public static readonly Aspect<SpriteRenderer> Sprite = new(
        static sprite => sprite.Color.ToVector(), static (sprite, v) => sprite.Color = new(v.X, v.Y, v.Z, v.W));
}

/// <summary>
/// The tweens of what stands in the world. They find the component that they change on the same object.
/// </summary>
public static class StageTweens
{
    extension<T>(T on) where T : ITweenable
    {
        /// <summary>Colours the renderer's own material.</summary>
        public Tween PaintTo(Color color, float seconds, Ease? ease = null) =>
            on.PaintTo("_Color", color, seconds, ease);

        public Tween PaintTo(string property, Color color, float seconds, Ease? ease = null) =>
            on.Animate().To(StageAspects.Property(property), color.ToVector(), seconds, ease);

        /// <summary>Moves a number of the renderer's own material.</summary>
        public Tween PropertyTo(string property, float value, float seconds, Ease? ease = null) =>
            on.Animate().To(StageAspects.Property(property), new(value), seconds, ease, Axis.X);

        /// <summary>Fades a picture that stands in the world.</summary>
        public Tween FadeSpriteTo(float alpha, float seconds, Ease? ease = null) =>
            on.Animate().To(StageAspects.Sprite, new(alpha), seconds, ease, Axis.W);
    }
}
