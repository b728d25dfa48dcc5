namespace Saveables;

public enum LoginType { None, Anonymous, Facebook, Apple, Email, PlayGames }

/// <summary>Who is signed in on this device.</summary>
public sealed class UserLoginData : Saveable<UserLoginData>
{
    public LoginType? loginType = LoginType.None;
    public string? userId;
    public string? userName;
    public string? userSurName;
    public string? userEmail;
}
