namespace Engine.Interface;

/// <summary>Keeps an element true to something that changes. Looking costs nothing; it is shown anew only when it differs.</summary>
sealed class Following<T>(Func<T> look, Action<T> show) : Scenelet
{
    T shown = default!;
    int language = -1;

    protected override void OnCreated() => Look();
    protected override void OnEnabled() => Look();
    protected override void OnUpdate() => Look();

    void Look()
    {
        var (now, version) = (look(), Texts.Current.Version);
        if (version == language && EqualityComparer<T>.Default.Equals(now, shown)) return;
        (shown, language) = (now, version);
        show(now);
    }
}

public static class FollowingExtensions
{
    /// <summary>
    /// Binds the element to something that changes: <c>button.Follows(() => inbox.Unread, count => badge.Active = count > 0)</c>.
    /// It is shown at once, whenever it has changed, and in another language. An element that is switched off sees nothing, so
    /// none may switch itself off.
    /// </summary>
    public static TPart Follows<TPart, T>(this TPart element, Func<T> look, Action<T> show) where TPart : IScenePart
    {
        element.Carrier.Add(new Following<T>(look, show));
        return element;
    }

    /// <summary>Binds the words to something that changes: <c>Label("").Follows(() => player.Trophies, count => Texts.Number(count))</c>.</summary>
    public static Text Follows<T>(this Text text, Func<T> look, Func<T, string> write) =>
        text.Follows(look, value => { text.Value = write(value); });
}
