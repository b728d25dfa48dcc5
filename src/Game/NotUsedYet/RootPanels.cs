/*
 * Two root panels with BasicRootPanel's behaviour, told apart by type.
 */
namespace PanelSystem;

public sealed class InGameRootPanel : BasicRootPanel;
public sealed class LevelRootPanel : BasicRootPanel;
