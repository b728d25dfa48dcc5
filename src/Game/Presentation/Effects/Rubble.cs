using Engine.Graphics;

namespace Game.Presentation;

/// <summary>What stays where a tower or base stood, for the rest of the match.</summary>
static class Rubble
{
    /// <summary>The paved ground under buildings is higher than the field.</summary>
    const float Pavement = 0.08f;

    public static void Leave(Vector3 place, float radius)
    {
        var materials = World.Current.Slot<EffectMaterials>();
        var crater = new SceneObject("Rubble")
        {
            new MeshRenderer { Mesh = materials.Piece("crater", isFlat: false), SharedMaterials = [materials[ParticleLook.Solid]] },
        }.At(place + new Vector3(0, Pavement, 0), new(0, World.Current.ShowRandom.Range(0f, 360f), 0), 0.01f);
        World.Current.Spawn(crater).ScaleTo(radius, 0.25f, Ease.OutBack);
    }
}
