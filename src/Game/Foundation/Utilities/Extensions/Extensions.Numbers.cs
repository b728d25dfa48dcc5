using System.Text;

namespace Utilities;

public static partial class Extensions
{
    /// <summary>The point on the ground, as seen from above.</summary>
    public static Vector2 ToVector2(this Vector3 point) => new(point.X, point.Z);

    /// <summary>Carries a value from one range over to another, also from outside of it.</summary>
    public static float Remap(this float input, float minInput, float maxInput, float minOutput, float maxOutput) =>
        (input - minInput) * (maxOutput - minOutput) / (maxInput - minInput) + minOutput;

    public static int ToInt32(this string text) => int.Parse(text);

    /// <summary>A count as short as a label needs it: 12.5K, 123.5M.</summary>
    public static string FormatNumber(this int num) => num switch
    {
        >= 100_000_000 => (num / 1_000_000f).ToString("#.0M", Texts.Current.Culture),
        >= 10_000_000 => (num / 1_000_000f).ToString("0.#M", Texts.Current.Culture),
        >= 100_000 => (num / 1_000f).ToString("#.0K", Texts.Current.Culture),
        >= 10_000 => (num / 1_000f).ToString("0.#K", Texts.Current.Culture),
        _ => Texts.Number(num),
    };

    /// <summary>As for a smaller number, but written out up to 100,000 and in millions from one million on.</summary>
    public static string FormatNumber(this long num) => num switch
    {
        >= 100_000_000 => (num / 1_000_000d).ToString("#.0M", Texts.Current.Culture),
        >= 1_000_000 => (num / 1_000_000f).ToString("#.0M", Texts.Current.Culture),
        >= 100_000 => (num / 1_000f).ToString("#.0K", Texts.Current.Culture),
        _ => Texts.Number(num),
    };

    /// <summary>1234567 becomes 1.234.567.</summary>
    public static string AddDotsToNumber(this string digits)
    {
        var text = new StringBuilder(digits);
        for (var i = digits.Length - 3; i > 0; i -= 3) text.Insert(i, '.');
        return text.ToString();
    }

    /// <summary>Keeps an angle within limits after taking away, at most, one full turn.</summary>
    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360) angle += 360;
        if (angle > 360) angle -= 360;
        return angle < min ? min : angle > max ? max : angle;
    }

    /// <summary>Pushes an angle out of the band between two others, to the nearer of them.</summary>
    public static float ClampEulerAngles(float angle, float min, float max)
    {
        if (angle < 0) angle += 360;
        else if (angle > 360) angle %= 360;
        if (angle < Math.Min(min, max) || angle > Math.Max(min, max)) return angle;
        return Math.Abs(angle - min) <= Math.Abs(angle - max) ? min : max;
    }

    public static string ClampString(this string text, int maxLenght, int startIndex = 0) =>
        text.Length > maxLenght ? text.Substring(startIndex, maxLenght) : text;

    /// <summary>MainMenuPanel becomes Main Menu Panel and, with acronyms preserved, HTMLParser HTML Parser.</summary>
    public static string AddSpacesToSentence(this string? text, bool preserveAcronyms)
    {
        if (string.IsNullOrWhiteSpace(text)) return "";
        var spaced = new StringBuilder().Append(text[0]);
        for (var i = 1; i < text.Length; i++)
        {
            var (before, isLast) = (text[i - 1], i == text.Length - 1);
            var startsWord = before != ' ' && !char.IsUpper(before);
            var endsAcronym = preserveAcronyms && char.IsUpper(before) && !isLast && !char.IsUpper(text[i + 1]);
            if (char.IsUpper(text[i]) && (startsWord || endsAcronym)) spaced.Append(' ');
            spaced.Append(text[i]);
        }
        return spaced.ToString();
    }

    /// <summary>Whether something happens that does so in some of a hundred cases.</summary>
    public static bool CalculateRngChange(float percentage)
    {
        var draw = World.Current.Random.Range(0f, 100f); // always, so that what follows does not depend on the odds
        return percentage == 100 || (percentage != 0 && draw < percentage);
    }

    /// <summary>A point of an arc that rises between two others by a height.</summary>
    public static Vector3 SampleParabola(Vector3 start, Vector3 end, float height, float t)
    {
        var travel = end - start;
        var lift = (1 - (2 * t - 1) * (2 * t - 1)) * height;
        return start + t * travel + lift * LiftOf(travel);
    }

    /// <summary>Between ends of different height the arc leans back, at a right angle to the way.</summary>
    static Vector3 LiftOf(Vector3 travel)
    {
        if (Math.Abs(travel.Y) < 0.1f) return Vector3.UnitY;
        var right = Vector3.Cross(travel, travel with { Y = 0 });
        var up = Vector3.Cross(right, travel);
        if (travel.Y > 0) up = -up;
        return up.Length() < 1e-5f ? Vector3.Zero : Vector3.Normalize(up);
    }
}
