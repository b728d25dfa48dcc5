using Engine.Interface;

namespace Engine.Tests.Interface;

/// <summary>A world with a screen of 1080 by 1920 pixels, one for each unit, and a finger.</summary>
public abstract class InterfaceWorld : TestWorld
{
    protected readonly Input input;
    protected readonly SceneObject sheet;

    protected InterfaceWorld()
    {
        input = world.Slot<Input>();
        sheet = world.Spawn(Elements.Sheet("Sheet", 0));
    }

    protected T Show<T>(T element) where T : IScenePart
    {
        world.Run(() => sheet.Add(element.Carrier));
        return element;
    }

    protected void Step()
    {
        world.Step();
        input.EndFrame();
    }

    protected void Press(float x, float y, int finger = 0)
    {
        input.Press(new Vector2(x, y), finger);
        Step();
    }

    protected void Move(float x, float y, int finger = 0)
    {
        input.Move(new(x, y), finger);
        Step();
    }

    protected void Release(int finger = 0)
    {
        input.Release(finger);
        Step();
    }

    protected void Tap(float x, float y)
    {
        Press(x, y);
        Release();
    }

    protected static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"expected {expected}, got {actual}");

    protected static SceneObject Plain(string name = "Plain") => new(name) { new Shape() };
}
