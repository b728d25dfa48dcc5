namespace Backend.Http;

/// <summary>A request that the rules refuse, told to the caller in a plain sentence and a number.</summary>
public sealed class Refusal(ErrorCode code) : Exception(Describe(code).Text)
{
    public ErrorCode Code => code;
    public int Status => Describe(code).Status;

    // Callers split the sentence from the number at the "-": no other one may stand in it.
    static (int Status, string Text) Describe(ErrorCode code) => code switch
    {
        ErrorCode.BadRequest => (400, "This request can't be understood"),
        ErrorCode.NotSignedIn => (401, "Please sign in"),
        ErrorCode.NotAllowed => (403, "This is not for you"),
        ErrorCode.Unknown => (404, "There is no such thing"),
        ErrorCode.TooMuch => (413, "This is too long"),
        ErrorCode.TooMany => (429, "Too many requests"),
        ErrorCode.WrongGame => (400, "This is another game's backend"),
        ErrorCode.Maintenance => (503, "The servers are being looked after"),
        ErrorCode.UnknownPlayer => (404, "There is no such player"),
        ErrorCode.UnknownAccount => (404, "No player is linked to this account"),
        ErrorCode.AccountInUse => (409, "Another player is linked to this account"),
        ErrorCode.BadName => (400, "A name has 4 to 12 letters and digits"),
        ErrorCode.NameInUse => (409, "This name is taken"),
        ErrorCode.BadProof => (401, "This account could not be verified"),
        ErrorCode.NotEnoughCoins => (400, "Not enough coins"),
        ErrorCode.NotEnoughGems => (400, "Not enough gems"),
        ErrorCode.NotEnoughCards => (400, "Not enough cards"),
        ErrorCode.AlreadyTaken => (409, "You have this already"),
        ErrorCode.NotReached => (400, "You are not there yet"),
        ErrorCode.NotOwned => (400, "You don't own this"),
        ErrorCode.HighestLevel => (400, "This is the highest level"),
        ErrorCode.BadDeck => (400, "A deck has eight different cards"),
        ErrorCode.StillLocked => (400, "This chest is still locked"),
        ErrorCode.OtherChestOpens => (409, "Another chest is opening"),
        ErrorCode.NeedsPremium => (400, "This needs the premium pass"),
        ErrorCode.BadMatchToken => (400, "A player could not be recognised"),
        ErrorCode.AlreadySearching => (409, "You are looking for a match already"),
        ErrorCode.NotFriends => (400, "You are not friends"),
        ErrorCode.Oneself => (400, "This is you"),
        ErrorCode.NotPending => (409, "This request is no longer open"),
        _ => (500, "Something went wrong"),
    };
}
