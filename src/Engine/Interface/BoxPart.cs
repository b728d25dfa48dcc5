namespace Engine.Interface;

/// <summary>A component of an interface element. The element gets a box if it has none yet.</summary>
public abstract class BoxPart : Scenelet
{
    public Box Box { get; private set; } = null!;

    internal override void AttachTo(SceneObject owner)
    {
        if (owner.Placement is null) owner.Add(new Box());
        base.AttachTo(owner);
        Box = (Box)owner.Placement!;
    }
}
