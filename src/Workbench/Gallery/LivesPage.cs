/*
 * Offers buttons that act on the real LivesManager, beside displays of the number of lives and the
 * time to the next. Fill initialises the manager before it loads the scene, because the buttons
 * reach it through its Instance. Page wires each button to a method of one LiveUI, which also
 * reports whether a life could be consumed.
 */
using Engine.Interface;
using Game.Look;
using Solvane.Common.TimeBasedLifeSystem;
using Solvane.Common.TimeBasedLifeSystem.Display;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;
using static Solvane.Common.TimeBasedLifeSystem.LivesManager.EnergyGainType;

namespace Workbench.Gallery;

/// <summary>Lives to try out: one sees what each deed does to them, and the time run.</summary>
static class LivesPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Run(LivesManager.FirstInitialize);
        world.Scenes.Define(new SceneDefinition("Lives", () => [Page()], static _ => Icons.Load()));
        world.Scenes.Load("Lives");
    }

    static SceneObject Page()
    {
        // Made before the sheet, since the buttons need its methods and the column its Result. It
        // joins the sheet as a part as well, beside the column.
        var demo = new LiveUI();
        return Sheet("Lives", 0, Layer("Sky", new Shape(new() { Fill = Palette.Evening })), Column(28,
            Row(24, Icon("heart", 200), Label("", 190, Letters.Outlined).Self.With(new LivesNumberTextDisplay())),
            Label("", 72, Letters.Outlined).Self.With(new TimeToNextLifeTextDisplay()),
            Way("Play", Looks.Sun, demo.OnButtonConsumePressed),
            Way("Give one", Looks.Leaf, demo.OnButtonGiveOnePressed),
            Way("Fill", Looks.Leaf, demo.OnButtonFillPressed),
            Way("A minute without end", Looks.Violet, demo.OnButtonInfinitePressed),
            Way("Room for one more", Looks.Sky, demo.OnButtonIncreaseMaxPressed),
            Way("Begin anew", Looks.Coral, demo.OnButtonResetPressed),
            demo.Result), demo);

        // Returns the button's scene object rather than the button, so that it can stand in the
        // column with the other objects.
        static SceneObject Way(string words, ShapeLook look, Action deed) => Button(words, look, deed).Sized(700, 128).Self;
    }

    sealed class LiveUI : Scenelet
    {
        public Text Result { get; } = Label(" ", 40, Letters.Light);

        /// <summary>
        /// Looked up at each use rather than stored, so a press acts on the manager of that moment.
        /// </summary>
        static LivesManager Lives => LivesManager.Instance;

        public void OnButtonConsumePressed()
        {
            Result.Value = Lives.ConsumeLife() ? "A life was consumed and the player can continue!" : "Not enough lives to play!";
            // Stops the fade of an earlier press, or two fades would set the colour at once and
            // the new message could flicker.
            Result.Self.KillTweens();
            // Fades from full to nothing in two seconds, by real time, so a changed game speed
            // does not matter.
            Result.Run(1, 0, 2, alpha => Result.Color = Color.White.Fade(alpha)).RealTime();
        }

        public void OnButtonGiveOnePressed() => Lives.GiveLives(1, Overload);
        public void OnButtonFillPressed() => Lives.FillLives(Normal);
        public void OnButtonInfinitePressed() => Lives.GiveInifinite(1);
        /// <summary>
        /// Adds an empty slot: the number of lives stays as it is while the limit grows.
        /// </summary>
        public void OnButtonIncreaseMaxPressed() => Lives.AddLifeSlots(1, fillLives: false);
        public void OnButtonResetPressed() => Lives.ResetLivesSaveData();
    }
}
