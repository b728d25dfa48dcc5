using Engine.Tests.Interface;
using Game.Look;
using PopupSystem;

namespace Game.Tests.Menu;

public class DownloadQuestionTests : InterfaceWorld
{
    [Fact]
    public void Who_allows_a_download_sees_at_once_that_it_was_heard()
    {
        world.DefineSettings<ButtonManager>();
        world.DefineSettings<GameCore.CommonSettingsManager>();
        world.Content.Load<Asset>("pictures/icons");
        world.Step();
        var question = Show(world.Run(DownloaderInfoPanel.Build)).Require<DownloaderInfoPanel>();
        world.Step();
        Assert.Equal((true, false), (question.OkButton.Self.Active, question.filledBar.Active));

        world.Run(question.DownloadPermission); // the backend is asked first whether it can be reached
        world.Step();
        Assert.Equal((false, true), (question.OkButton.Self.Active, question.filledBar.Active));
    }
}
