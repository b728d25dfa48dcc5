using Engine.Graphics;

namespace Game.Presentation;

/// <summary>What stays where a tower or base stood, for the rest of the match.</summary>
static class Rubble
{
    /// <summary>The paved ground under buildings is higher than the field.</summary>
    const float Pavement = 0.08f;

    const int Stones = 7, Shields = 2;

    public static void Leave(Vector3 place, float radius, bool isMine)
    {
        var (world, materials) = (World.Current, World.Current.Slot<EffectMaterials>());
        var crater = Piece("crater", materials[ParticleLook.Solid])
            .At(place + new Vector3(0, Pavement, 0), new(0, world.ShowRandom.Range(0f, 360f), 0), 0.01f);
        var ruin = world.Content.Get<MaterialList>(UnitMaterials.KeyOf(isMine ? "own_ruin" : "enemy_ruin")).Materials[0];
        for (var i = 0; i < Stones + Shields; i++)
        {
            var isStone = i < Stones;
            var (sin, cos) = MathF.SinCos((i + world.ShowRandom.Range(0.1f, 0.7f)) * MathF.Tau / (Stones + Shields) * (isStone ? 1 : 3));
            var way = new Vector3(sin, 0, cos) * world.ShowRandom.Range(0.45f, 0.85f);
            crater.Add(Piece(isStone ? "stone" : "shield", ruin).At(way with { Y = isStone ? 0.16f : 0.1f },
                new(isStone ? world.ShowRandom.Range(0f, 50f) : -66, world.ShowRandom.Range(0f, 360f), 0),
                (isStone ? world.ShowRandom.Range(1f, 1.9f) : 1.1f) / radius));
        }
        crater.Name = "Rubble";
        world.Spawn(crater).ScaleTo(radius, 0.25f, Ease.OutBack);
        Effect.Spawn("RuinSmoke", place, Quaternion.Identity);
    }

    static SceneObject Piece(string name, Material material) => new(name)
    {
        new MeshRenderer { Mesh = World.Current.Slot<EffectMaterials>().Piece(name, isFlat: false), SharedMaterials = [material] },
    };
}
