namespace Engine.Tests;

public class WiringTests
{
    sealed class Panel : Scenelet
    {
        public SceneObject close = null!;
        public SceneObject? Badge { get; set; }
        public string Title { get; set; } = null!;
        public Panel Parent { get; private set; } = null!; // found by itself, later
        SceneObject shown = null!;

        protected override void OnCreated() => shown = Self;
        public override string ToString() => shown.Name;
    }

    [Fact]
    public void What_a_component_must_have_is_missed_by_name()
    {
        var panel = new Panel { Title = "Shop" };
        var root = new SceneObject("Shop") { new SceneObject("Head") { panel } };
        Assert.Equal(["/Shop/Head: Panel.close"], Wiring.Missing(root));
        panel.close = new SceneObject("Close");
        Assert.Empty(Wiring.Missing(root));
        panel.close.Destroy();
        Assert.Single(Wiring.Missing(root));
    }
}
