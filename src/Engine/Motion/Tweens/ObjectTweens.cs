namespace Engine;

/// <summary>The tweens that every object has. Durations are seconds, rotations degrees.</summary>
public static class ObjectTweens
{
    extension<T>(T on) where T : ITweenable
    {
        /// <summary>Moves to a point of the world.</summary>
        public Tween MoveTo(Vector3 point, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.WorldPosition, point.AsVector4(), seconds, ease);

        /// <summary>Moves along some axes of the world only.</summary>
        public Tween MoveTo(Axis axes, float to, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.WorldPosition, new(to), seconds, ease, axes);

        /// <summary>Moves to a point of the parent.</summary>
        public Tween MoveLocalTo(Vector3 point, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.Position, point.AsVector4(), seconds, ease);

        public Tween MoveLocalTo(Axis axes, float to, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.Position, new(to), seconds, ease, axes);

        /// <summary>Moves some way within the parent, together with whatever else moves the object.</summary>
        public Tween MoveBy(Vector3 way, float seconds, Ease? ease = null) =>
            on.Animate().By(Aspect.Position, way.AsVector4(), seconds, ease);

        /// <summary>Hops to a point of the world.</summary>
        public Tween JumpTo(Vector3 point, float height, int hops, float seconds, Ease? ease = null) =>
            on.Animate().Hop(Aspect.WorldPosition, point.AsVector4(), new(0, height, 0, 0), hops, seconds, ease);

        public Tween ScaleTo(float scale, float seconds, Ease? ease = null) =>
            on.ScaleTo(new Vector3(scale), seconds, ease);

        public Tween ScaleTo(Vector3 scale, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.Scale, scale.AsVector4(), seconds, ease);

        public Tween ScaleTo(Axis axes, float to, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.Scale, new(to), seconds, ease, axes);

        /// <summary>Turns to a local rotation, the short way.</summary>
        public Tween TurnTo(Vector3 degrees, float seconds, Ease? ease = null) =>
            on.Animate().To(Aspect.Rotation, Angles.Rotation(degrees).AsVector4(), seconds, ease);

        /// <summary>Turns about an axis of its own, any number of times; several such turns add up.</summary>
        public Tween TurnBy(Vector3 axis, float degrees, float seconds, Ease? ease = null) =>
            on.Animate().By(Aspect.Rotation, (Vector3.Normalize(axis) * degrees).AsVector4(), seconds, ease);

        public Tween PunchPosition(Vector3 blow, float seconds, int vibrato = 10, float elasticity = 1,
            Ease? ease = null) =>
            on.Animate().Punch(Aspect.Position, blow.AsVector4(), seconds, vibrato, elasticity, ease);

        public Tween PunchRotation(Vector3 degrees, float seconds, int vibrato = 10, float elasticity = 1,
            Ease? ease = null) =>
            on.Animate().Punch(Aspect.Rotation, degrees.AsVector4(), seconds, vibrato, elasticity, ease);

        public Tween PunchScale(Vector3 blow, float seconds, int vibrato = 10, float elasticity = 1,
            Ease? ease = null) =>
            on.Animate().Punch(Aspect.Scale, blow.AsVector4(), seconds, vibrato, elasticity, ease);

        public Tween PunchScale(float blow, float seconds, int vibrato = 10, float elasticity = 1,
            Ease? ease = null) =>
            on.PunchScale(new Vector3(blow), seconds, vibrato, elasticity, ease);

        public Tween ShakePosition(Vector3 strength, float seconds, int vibrato = 10, float randomness = 90,
            bool fades = true, Ease? ease = null) =>
            on.Animate().Shake(Aspect.Position, strength.AsVector4(), seconds, vibrato, randomness, fades, ease);

        public Tween ShakeRotation(Vector3 degrees, float seconds, int vibrato = 10, float randomness = 90,
            bool fades = true, Ease? ease = null) =>
            on.Animate().Shake(Aspect.Rotation, degrees.AsVector4(), seconds, vibrato, randomness, fades, ease);

        /// <summary>
        /// Runs a number to a value and hands it over in every frame: to count, or to move what has no tween.
        /// </summary>
        public Tween Run(float from, float to, float seconds, Action<float> set, Ease? ease = null) =>
            on.Animate().Run(() => from, to, seconds, set, ease);

        /// <summary>The same, from wherever the number is when its turn comes.</summary>
        public Tween Run(Func<float> from, float to, float seconds, Action<float> set, Ease? ease = null) =>
            on.Animate().Run(from, to, seconds, set, ease);
    }

    extension(SceneObject on)
    {
        /// <summary>Stops all chains of tweens that were started on the object.</summary>
        public void KillTweens() => on.EachTween(static chain => chain.End(finished: false));

        /// <summary>Takes all chains of tweens that were started on the object to their end.</summary>
        public void CompleteTweens(bool calls = true) =>
            on.EachTween(calls ? static chain => chain.Complete(true) : static chain => chain.Complete(false));

        void EachTween(Action<Chain> act)
        {
            if (on.IsDormant) return;
            var moving = Motions.Of(on.World).Moving;
            for (var (i, count) = (0, moving.Count); i < count; i++)
                if (moving[i] is Chain chain && ReferenceEquals(chain.Owner, on)) act(chain);
        }
    }
}
