namespace VelnorHttpService;

/// <summary>Why the backend refuses something: the number at the end of its message.</summary>
public enum ErrorCode
{
    BadRequest = 1001,
    NotSignedIn = 1002,
    NotAllowed = 1003,
    Unknown = 1004,
    TooMuch = 1005,
    TooMany = 1006,
    Failed = 1007,
    WrongGame = 1008,
    Maintenance = 1009,

    UnknownPlayer = 1101,
    UnknownAccount = 1102,
    AccountInUse = 1103,
    BadName = 1104,
    NameInUse = 1105,
    BadProof = 1106,

    NotEnoughCoins = 1201,
    NotEnoughGems = 1202,
    NotEnoughCards = 1203,
    AlreadyTaken = 1204,
    NotReached = 1205,
    NotOwned = 1206,
    HighestLevel = 1207,
    BadDeck = 1208,
    StillLocked = 1209,
    OtherChestOpens = 1210,
    NeedsPremium = 1211,

    BadMatchToken = 1301,
    AlreadySearching = 1303,

    NotFriends = 1401,
    Oneself = 1402,
    NotPending = 1403,
}
