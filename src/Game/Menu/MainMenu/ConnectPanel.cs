namespace GameCore.UI;

/// <summary>Marks the way to linking an account, until the player has looked there.</summary>
public sealed class ConnectPanel : Scenelet
{
    public required SceneObject? _loginAlertIcon { get; init; }

    protected override void OnEnabled()
    {
        if (_loginAlertIcon is { } icon) icon.Active = !Alert.Instance.UserHasCheckedLinkYourAccountOneTime;
    }
}
