using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Tutorial;

/// <summary>Tells newcomers in the menu how much of their training is behind them.</summary>
public sealed class TrainingProgressBar : BoxPart
{
    const int Lessons = 2;

    readonly Slider slider;
    readonly Text progressText;
    readonly SceneObject content;

    public TrainingProgressBar()
    {
        slider = Bar(0, "", Looks.SunFill, out progressText);
        content = Layer("Content", Label("Tutorial.Menu.Training", 40, Letters.Outlined).Pin(new(0.5f, 1), 0, 0), slider.Pin(new(0.5f, 0), 0, 0, 420, 44));
        _ = new SceneObject("Training") { this, content.Hidden() };
    }

    protected override void OnCreated() => this.Follows(
        static () => TutorialManager.IsTutorialActive ? (int)(TutorialManager.CurrentTutorial ?? 0) - 1 : 0, SetTrainingProgressBar);

    /// <summary>Nothing is shown before the first lesson, and when there is nothing left to learn.</summary>
    public void SetTrainingProgressBar(int gameNumber)
    {
        content.Active = gameNumber > 0;
        (slider.Value, progressText.Value) = (gameNumber / (float)Lessons, $"{gameNumber} / {Lessons}");
    }
}
