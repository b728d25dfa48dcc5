namespace Engine.Interface;

/// <summary>What can be set in motion on interface elements, besides what every object has.</summary>
public static class InterfaceAspects
{
    /// <summary>The anchored position: the local one, counted from another point.</summary>
    public static readonly Aspect<SceneObject> Place = new(
        static o => new(o.Box().AnchoredPosition, 0, 0), static (o, v) => o.Box().AnchoredPosition = v.AsVector2())
    {
        Inner = Aspect.Position,
        ToInner = static (o, v) => v + new Vector4(o.Box().Origin, 0, 0),
        ToOuter = static (o, v) => v - new Vector4(o.Box().Origin, 0, 0),
    };

    public static readonly Aspect<Box> Size = new(
        static box => new(box.Size, 0, 0), static (box, v) => box.Size = v.AsVector2());

    public static readonly Aspect<Graphic> Color = new(
        static graphic => graphic.Color.ToVector(), static (graphic, v) => graphic.Color = new(v.X, v.Y, v.Z, v.W));

    public static readonly Aspect<CanvasGroup> Alpha = new(
        static group => new(group.Alpha), static (group, v) => group.Alpha = v.X);

    public static readonly Aspect<Image> Fill = new(
        static image => new(image.Fill), static (image, v) => image.Fill = v.X);

    public static readonly Aspect<Slider> Value = new(
        static slider => new(slider.Value), static (slider, v) => slider.Value = v.X);

    public static readonly Aspect<LineLayout> Spacing = new(
        static line => new(line.Spacing), static (line, v) => line.Spacing = v.X);
}

/// <summary>The tweens of interface elements. They find the component that they move on the same element.</summary>
public static class InterfaceTweens
{
    extension<T>(T on) where T : ITweenable
    {
        /// <summary>Moves the anchored position.</summary>
        public Tween SlideTo(Vector2 place, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Place, new(place, 0, 0), seconds, ease);

        /// <summary>Moves the anchored position along one axis only.</summary>
        public Tween SlideTo(Axis axes, float to, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Place, new(to), seconds, ease, axes);

        public Tween ShakePlace(Vector2 strength, float seconds, int vibrato = 10, float randomness = 90,
            bool fades = true, Ease? ease = null) =>
            on.Animate().Shake(InterfaceAspects.Place, new(strength, 0, 0), seconds, vibrato, randomness, fades, ease);

        public Tween ResizeTo(Vector2 size, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Size, new(size, 0, 0), seconds, ease);

        public Tween TintTo(Color color, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Color, color.ToVector(), seconds, ease);

        /// <summary>Fades what the element itself shows.</summary>
        public Tween FadeTo(float alpha, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Color, new(alpha), seconds, ease, Axis.W);

        /// <summary>Fades the element's group, with all below it.</summary>
        public Tween FadeGroupTo(float alpha, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Alpha, new(alpha), seconds, ease);

        /// <summary>Moves the fill of a picture.</summary>
        public Tween FillTo(float share, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Fill, new(share), seconds, ease);

        /// <summary>Moves a slider or progress bar.</summary>
        public Tween ValueTo(float value, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Value, new(value), seconds, ease);

        /// <summary>Moves the neighbours of a row or column apart.</summary>
        public Tween SpaceTo(float spacing, float seconds, Ease? ease = null) =>
            on.Animate().To(InterfaceAspects.Spacing, new(spacing), seconds, ease);
    }
}
