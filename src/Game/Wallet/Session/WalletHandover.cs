/// <summary>
/// What the menu and the scenes of the wallet tell each other across a change of scene. A transfer that was prepared is
/// good for a minute and for this run of the program: nothing is sent later, unasked, or with another wallet.
/// </summary>
public static class WalletHandover
{
    const string FromConnect = "ComeFromWalletConnect", FromTransaction = "ComeFromTransaction", FromSignOut = "ComeFromSignOut",
        To = "WC-Transaction-To", Amount = "WC-Transaction-Amount", Chain = "WC-Transaction-ChainId";

    /// <summary>Transfers always go over this chain, a test network.</summary>
    public const int TransferChain = 5;

    const double GoodFor = 60;

    sealed class State
    {
        public double PreparedAt = double.NegativeInfinity;
    }

    public sealed record Transfer(string Recipient, string Coins, int ChainId);

    static Preferences Flags => Preferences.Current;

    public static bool IsBackFromConnecting
    {
        get => Flags.GetInt(FromConnect) == 1;
        set => Flags.Set(FromConnect, value ? 1 : 0);
    }

    public static bool WantsSignOut
    {
        get => Flags.GetInt(FromSignOut) == 1;
        set => Flags.Set(FromSignOut, value ? 1 : 0);
    }

    public static void Prepare(string recipient, string amount)
    {
        Flags.Set(To, recipient);
        Flags.Set(Amount, amount);
        Flags.Set(Chain, TransferChain);
        Flags.Set(FromTransaction, 1);
        World.Current.Slot<State>().PreparedAt = World.Current.Time.RealNow;
    }

    /// <summary>Whether a transfer waits, of this minute.</summary>
    public static bool HasTransfer => Flags.GetInt(FromTransaction) == 1 && World.Current.Time.RealNow - World.Current.Slot<State>().PreparedAt <= GoodFor;

    /// <summary>Hands the prepared transfer out, once.</summary>
    public static Transfer? TakeTransfer()
    {
        var taken = HasTransfer ? new Transfer(Flags.GetString(To), Flags.GetString(Amount), Flags.GetInt(Chain)) : null;
        Forget();
        return taken;
    }

    /// <summary>What makers try wallets with: the last recipient and amount, as far as they are still known.</summary>
    public static Transfer Sample => new(Flags.GetString(To), Flags.GetString(Amount), TransferChain);

    /// <summary>At the program's start, with a new connection and after a sign-out nothing prepared is left.</summary>
    public static void Forget()
    {
        Flags.Set(FromTransaction, 0);
        Flags.Set(To, "");
        Flags.Set(Amount, "");
    }

    /// <summary>When it was said, for the player's eyes.</summary>
    public static string Now => Clocks.Moment(World.Current.Time.UtcNow);
}
