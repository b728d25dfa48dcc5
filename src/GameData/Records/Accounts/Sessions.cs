namespace VelnorHttpService.Velnor.AuthService;

public sealed class GetCurrentLoginInformationsOutput
{
    public UserLoginInfoDto? user { get; set; }
}

/// <summary>The player who is signed in.</summary>
public sealed class UserLoginInfoDto
{
    public long id { get; set; }

    /// <summary>The name that is shown.</summary>
    public string? name { get; set; }
    public string? surname { get; set; }
    public string? userName { get; set; }
    public string? emailAddress { get; set; }
    public bool isTokenRegister { get; set; }

    /// <summary>None until the player has changed the name once.</summary>
    public bool? isNameChanged { get; set; }

    /// <summary>None while no such account is linked.</summary>
    public string? GoogleId { get; set; }
    public string? AppleId { get; set; }
}

public sealed class SetUserNameInput
{
    public string? userName { get; set; }
}

public sealed class SetUserNameOutput
{
    public string? userName { get; set; }
}

public sealed class GetUserInformationInput
{
    public string? Token { get; set; }
}

public sealed class UserInformationDto
{
    public long Id { get; set; }
    public string? Name { get; set; }
}

public sealed class DisableDeveloperUserInput
{
    public string? key { get; set; }
}

public sealed class DisableDeveloperUserOutput
{
    public bool isSuccess { get; set; }
    public string? message { get; set; }
}
