using Models;
using PanelSystem;

namespace PanelSystem
{
    /// <summary>A root that only opens its main panel.</summary>
    public abstract class BasicRootPanel : RootUIPanel
    {
        public override void OnStateChanged(GameState state) { }
        protected override void OnEnteredState(GameState state) { }
        protected override void OnExitedState(GameState state) { }
    }

    public sealed class MainMenuRootPanel : BasicRootPanel;
}

namespace GameCore.Panels
{
    /// <summary>A panel that only opens and closes.</summary>
    public sealed class BasicPanel : UIPanel
    {
        public override void OnOpenPanel() { }
        public override void OnClosePanel() { }
    }
}
