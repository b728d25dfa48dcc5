using Engine.Interface;
using Game.Tests.BackendClient;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;
using VelnorHttpService;

namespace Game.Tests.Menu;

public sealed class NameTests(StartedBackend backend)
{
    [Theory]
    [InlineData("ab!c", "ab", true)]
    [InlineData("Çağrı9", "Çağrı9", false)]
    [InlineData("Cag\u0306la", "Cağla", false)]
    [InlineData("no_way", "no", true)]
    [InlineData("abcdefghijklmno", "abcdefghijkl", false)]
    [InlineData("abcdefghijk\U00020000", "abcdefghijk", false)]
    public void Names_keep_letters_and_digits_of_any_script(string typed, string kept, bool isRejected) =>
        Assert.Equal((kept, isRejected), TextFilter.TextToAlphaNumericOnly(typed));

    [Fact]
    public void A_name_is_changed_in_the_profile_and_a_refusal_is_told_in_words()
    {
        using var game = new OnlineWorld();
        game.world.Run(() => LocalBackend.Current.Folder = backend.Folder);
        game.world.Run(() => GameProgram.Start(game.world));
        game.Until(() => game.world.Scenes.Active.Name == "MainScene" && ProfileManager.Instance.MyProfileInfo is not null);
        game.world.Run(OpenProfilePopup.OpenProfile);
        game.Until(() => PopupManager.Instance!.IsPopupActive(ProfilePanel.Key));

        var first = $"{Guid.NewGuid():N}"[..ChangeUserName.Shortest];
        Save(first);
        game.Until(() => ProfileManager.Instance.MyProfileInfo!.Name == first);
        game.Until(() => !Sheet().Active); // it closes by itself
        game.world.Run(() =>
        {
            Assert.Contains(PopupManager.Instance!.GetPanelInstance(ProfilePanel.Key)!.Self.GetAll<Text>(), text => text.Value == first);
            Assert.Equal((first, false), (RuntimeData.Instance!.Name, UIFitAndSlideController.Instance.BlockAllSlideAndButtonClicks));
        });

        Save("Ada");
        Assert.True(game.world.Run(() => Says("Profile.TooShort")));

        using var other = new OnlineWorld();
        other.SignIn(backend.Folder);
        var taken = $"Bea{Guid.NewGuid():N}"[..12];
        Assert.True(other.Wait(() => ProfileManager.Instance.ChangeUsername(taken)));
        Save(taken);
        game.Until(() => Says("Refusal.NameInUse"));
        Assert.Equal(first, game.world.Run(() => ProfileManager.Instance.MyProfileInfo!.Name));

        SceneObject Sheet() => PopupManager.Instance!.GetPanelInstance(ProfilePanel.Key)!.Self.Find("YourName")!;
        bool Says(string key) => Sheet().Find("Writing/Trouble") is { Active: true } line && line.GetBelow<Text>()!.Localized?.Key == key;
        void Save(string name) => game.world.Run(() =>
        {
            ((ProfilePanel)PopupManager.Instance!.GetPanelInstance(ProfilePanel.Key)!).OpenChangeUsername();
            Sheet().GetBelow<InputField>()!.Value = name;
            Sheet().Find("Writing/Save")!.Get<Button>()!.Clicked.Raise();
        });
    }
}
