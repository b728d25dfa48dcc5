using Engine.Interface;
using Game.Look;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;

namespace Game.Tests.Menu;

/// <summary>All pages and popups, in each language and on each device, with sample data. Later ones join by themselves.</summary>
public class ScreenTests
{
    [Theory]
    [InlineData("en-US", 1080, 1920, 5.25f)]
    [InlineData("en-US", 1080, 2340, 6.1f)]
    [InlineData("en-US", 1536, 2048, 9.7f)]
    [InlineData("tr-TR", 1080, 1920, 5.25f)]
    [InlineData("tr-TR", 1080, 2340, 6.1f)]
    [InlineData("tr-TR", 1536, 2048, 9.7f)]
    public void Screens_are_complete_and_their_words_stay_in_place(string locale, int width, int height, float inches)
    {
        using var world = new World(new() { IsHeadless = false });
        var (faults, place) = (new List<string>(), "start");
        world.Logger.Written += line =>
        {
            if (line.Level != LogLevel.Info) faults.Add($"{place}: {line.Text}");
        };
        (world.Slot<Screen>().Size, world.Slot<Screen>().Inches) = (new(width, height), inches);
        world.Run(() =>
        {
            Texts.Current.Locale = locale;
            GameProgram.Define(world);
            SamplePlayer.Enter();
            world.Scenes.Load("MainScene");
        });
        world.Advance(1);
        world.Run(ShopSamples.Show);

        for (var page = 0; page < 5; page++)
        {
            var at = page;
            Look($"page {page}", () => UIFitAndSlideController.Instance.MoveToPanel(at));
        }
        foreach (var popup in PopupTemplates.All)
        {
            Look(popup.Name, popup.ShowSample);
            world.Run(() =>
            {
                foreach (var item in PopupPanels.Instance.popupPanels.Where(static item => item.IsActive)) PopupManager.Instance!.ClosePopup(item.Name);
            });
            world.Advance(0.3);
        }
        foreach (var closed in (string[])[GameUpdateCanvas.Scene, ServerMaintenanceUI.Scene]) Look(closed, () => world.Scenes.Load(closed));
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));

        void Look(string name, Action open)
        {
            place = name;
            world.Run(open);
            world.Advance(1.6);
            world.Run(() =>
            {
                faults.AddRange(ScreenCheck.Faults().Select(fault => $"{name}: {fault}"));
                foreach (var scene in (Scene[])[world.Scenes.Active, world.Scenes.Persistent])
                    foreach (var root in scene.Roots) faults.AddRange(Wiring.Missing(root).Select(fault => $"{name}: {fault} is missing"));
            });
        }
    }

    [Fact]
    public void Words_that_leave_their_plate_or_were_never_written_are_found()
    {
        using var world = new World(new() { IsHeadless = false });
        string[] found = [];
        world.Run(() => world.Spawn(Elements.Sheet("Sheet", 0,
            Widgets.Plate(Looks.Paper, Widgets.Label("Far too many words for such a small plate")).Sized(300, 100),
            Widgets.Plate(Looks.Paper, Widgets.Label("Few words")).At(0, 0, 300, 100),
            Widgets.Label("Sheet.Title").Sized(300, 100))));
        world.Advance(0.1);
        world.Run(() => found = [.. ScreenCheck.Faults()]);
        Assert.Equal(2, found.Length);
        Assert.Contains("no text Sheet.Title", found[1]);
    }
}
