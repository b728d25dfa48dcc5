using System.Globalization;

namespace VelnorHttpService;

/// <summary>
/// The backend has said no. Screens ask with the calls that end in Async, and take what they got by
/// <see cref="Refusals.OrRefuse"/>: the button that was tapped then tells the player why not.
/// </summary>
public sealed class Refusal(ErrorCode? code) : Exception($"Refused: {code?.ToString() ?? "no answer"}")
{
    /// <summary>None when no answer came at all.</summary>
    public ErrorCode? Code => code;

    /// <summary>The key of the words for the player.</summary>
    public string Words => WordsFor(code);

    public static string WordsFor(ErrorCode? code) => code is { } known ? $"Refusal.{known}" : "Refusal.NoAnswer";

    /// <summary>Does some work to its end. What went wrong is logged, and told in words for the player.</summary>
    public static async Task<string?> Of(Func<Task> work)
    {
        try
        {
            await work();
            return null;
        }
        catch (Refusal refusal)
        {
            Log.Info(refusal.Message);
            return refusal.Words;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return WordsFor(ErrorCode.Failed);
        }
    }
}

public static class Refusals
{
    extension<T>(HttpResultDto<T> reply)
    {
        /// <summary>Why the backend refused; none when it agreed, or did not answer.</summary>
        public ErrorCode? Refusal => reply.Error is { } error ? error.Reason : null;

        /// <summary>What was asked for.</summary>
        /// <exception cref="VelnorHttpService.Refusal">The backend has refused, or not answered.</exception>
        public T OrRefuse() => reply.Error is null && reply.Result is { } result ? result : throw new Refusal(reply.Refusal);
    }

    extension(HttpErrorDto error)
    {
        /// <summary>Callbacks get the number apart; calls that wait find it behind the words: "Not enough gems-1202".</summary>
        public ErrorCode? Reason =>
            Enum.IsDefined((ErrorCode)error.Code) ? (ErrorCode)error.Code
            : int.TryParse(error.Message?.Split('-')[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var number)
                && Enum.IsDefined((ErrorCode)number) ? (ErrorCode)number
            : null;
    }
}
