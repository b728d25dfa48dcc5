namespace Engine;

/// <summary>
/// Something that others react to. Listeners that were bound when a scene was built stay; those that code adds at run
/// time can be removed, one or all.
/// </summary>
public sealed class Signal<T>
{
    Action<T>? bound, added;

    /// <summary>Silences the bound listeners.</summary>
    public bool IsMuted { get; set; }

    public void Bind(Action<T> listener) => bound += listener;
    public void Add(Action<T> listener) => added += listener;
    public void Remove(Action<T> listener) => added -= listener;

    /// <summary>Removes what was added at run time.</summary>
    public void RemoveAll() => added = null;

    public void Raise(T value)
    {
        var late = added; // what is added by a listener waits for the next time
        if (!IsMuted) bound?.Invoke(value);
        late?.Invoke(value);
    }
}

/// <inheritdoc cref="Signal{T}"/>
public sealed class Signal
{
    Action? bound, added;

    /// <inheritdoc cref="Signal{T}.IsMuted"/>
    public bool IsMuted { get; set; }

    public void Bind(Action listener) => bound += listener;
    public void Add(Action listener) => added += listener;
    public void Remove(Action listener) => added -= listener;

    /// <inheritdoc cref="Signal{T}.RemoveAll"/>
    public void RemoveAll() => added = null;

    public void Raise()
    {
        var late = added;
        if (!IsMuted) bound?.Invoke();
        late?.Invoke();
    }
}
