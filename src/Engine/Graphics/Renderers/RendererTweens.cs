using System.Collections.Concurrent;

namespace Engine.Graphics;

/// <summary>The tweens of what stands in the world: colours and other properties of its own first material.</summary>
public static class RendererTweens
{
    static readonly ConcurrentDictionary<string, Aspect<Renderer>> aspects = new();

    /// <summary>A property as something that moves, for tweens and clips. Sprites have their "_Color" themselves.</summary>
    public static Aspect Property(string name) => aspects.GetOrAdd(name, static name => new(
        renderer => name != "_Color" ? renderer.Material.GetVector(name)
            : (renderer is SpriteRenderer sprite ? sprite.Color : renderer.Material.Color).ToVector(),
        (renderer, v) =>
        {
            if (name == "_Color" && renderer is SpriteRenderer sprite) sprite.Color = new(v.X, v.Y, v.Z, v.W);
            else renderer.Material.SetVector(name, v);
        }));

    extension<T>(T on) where T : ITweenable
    {
        public Tween PaintTo(Color color, float seconds, Ease? ease = null, string property = "_Color") =>
            on.Animate().To(Property(property), color.ToVector(), seconds, ease);

        /// <summary>Changes some numbers only: W is the alpha of a colour, X a plain number.</summary>
        public Tween PaintTo(Axis axes, float to, float seconds, Ease? ease = null, string property = "_Color") =>
            on.Animate().To(Property(property), new(to), seconds, ease, axes);
    }
}
