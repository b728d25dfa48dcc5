using System.Web;
using Engine.Interface;
using Game.Tests.BackendClient;
using Game.Tests.Matches.Finding;
using GameCore.AdressableManagement;
using GameCore.ProfileSystem;
using GameCore.UI;

namespace Game.Tests.Menu;

public sealed class SignInTests(VeteransBackend backend) : IClassFixture<VeteransBackend>
{
    [Fact]
    public void Who_has_linked_an_account_finds_himself_again_on_another_device()
    {
        using var browser = new HttpClient();
        using var device = new GameInMenu(backend.Folder);
        using var other = new GameInMenu(backend.Folder);
        device.Until(static () => ProfileManager.Instance.MyProfileInfo is not null);
        var me = device.Ask(static () => ProfileManager.Instance.MyProfileInfo!.UserID);
        foreach (var game in (GameInMenu[])[device, other])
        {
            game.world.Run(() =>
            {
                Links.Current.Opener = page =>
                {
                    var query = HttpUtility.ParseQueryString(page.Query);
                    _ = browser.PostAsync(page, new FormUrlEncodedContent(
                        [new("state", query["state"]), new("challenge", query["challenge"]), new("account", "selin@example.com")]));
                    return true;
                };
                AddressableManager.LoadScene(SignInMenu.Scene);
            });
            Tap(game, "Google");
            if (game == other) Tap(game, "PlayOn");
            Tap(game, "Ok");
        }
        other.Until(() => other.world.Scenes.Active.Name == MainScene.Name && ProfileManager.Instance.MyProfileInfo?.UserID == me);
    }

    static void Tap(GameInMenu game, string name)
    {
        Button? button = null;
        game.Until(() =>
        {
            List<SceneObject> roots = [.. game.world.Scenes.Active.Roots];
            return (button = roots.SelectMany(static root => root.GetAll<Button>()).FirstOrDefault(one => one.IsUsable && one.Self.Name == name)) is not null;
        });
        game.world.Run(button!.Clicked.Raise);
    }
}
