/*
 * Adds helpers to lists and sequences, and holds a bounded history. Shuffle and PickRandom draw
 * from the current world's random source, so they need a world to be running. IndexOf goes through
 * FindIndex with the default equality of the type.
 */
using System.Text;

namespace Utilities;

public static partial class Extensions
{
    public static void Shuffle<T>(this IList<T> list) => World.Current.Random.Shuffle(list);

    public static T PickRandom<T>(this IReadOnlyList<T> list) => World.Current.Random.Pick(list);

    public static List<T> Clone<T>(this IEnumerable<T> list) where T : ICloneable =>
        [.. list.Select(item => (T)item.Clone())];

    public static int FindIndex<T>(this IEnumerable<T> items, Func<T, bool> predicate)
    {
        ArgumentNullException.ThrowIfNull(items);
        ArgumentNullException.ThrowIfNull(predicate);
        var index = 0;
        foreach (var item in items)
        {
            // The first match ends the walk, so IndexOf of 7 in 4, 7, 7 gives 1.
            if (predicate(item)) return index;
            index++;
        }
        return -1;
    }

    public static int IndexOf<T>(this IEnumerable<T> items, T item) =>
        items.FindIndex(other => EqualityComparer<T>.Default.Equals(other, item));

    /// <summary>Both ends count as between.</summary>
    public static bool IsBetween<T>(this T item, T start, T end) =>
        Comparer<T>.Default.Compare(start, item) <= 0 && Comparer<T>.Default.Compare(item, end) <= 0;

    public static string ConvertToString<T>(this IReadOnlyCollection<T> list)
    {
        var text = new StringBuilder($"List[{list.Count}] :\n");
        foreach (var item in list) text.Append($"[{item}]\n");
        return text.ToString();
    }

    /// <summary>Remembers the last few things; the oldest makes room for the next.</summary>
    public sealed class HistoryStack<T>(int capacity)
    {
        readonly LinkedList<T> items = [];

        public int Capacity => capacity;
        public int Count => items.Count;

        /// <summary>A copy, the oldest first.</summary>
        public List<T> Items => [.. items];

        public void Push(T item)
        {
            // Room is made before adding: with a capacity of 3, pushing 1 to 4 leaves 2, 3, 4. The
            // capacity must be at least 1, as an empty list has no first item to remove.
            if (items.Count == capacity) items.RemoveFirst();
            items.AddLast(item);
        }

        public T? Pop()
        {
            // An empty history gives the default, which for an int looks like a stored 0; Count
            // tells them apart.
            if (items.Last is not { } newest) return default;
            items.RemoveLast();
            return newest.Value;
        }

        public void Clear() => items.Clear();
    }
}
