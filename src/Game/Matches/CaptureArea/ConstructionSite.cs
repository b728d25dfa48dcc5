using Engine.Graphics;
using Engine.Physics;
using Game.Presentation;

namespace GameCore.Multiplayer;

/// <summary>Ground to build on: a body that fingers can find, and for players a site in its owner's colours.</summary>
static class ConstructionSite
{
    const string Look = "models/tower_construction";

    public static void Define(World world) => world.Content.Define(UnitTemplates.KeyOf(nameof(ZarnPrefabs.TowerConstruction)), Build,
        world.Options.IsHeadless ? [] : [Look, .. UnitMaterials.Keys]);

    static SceneObject Build()
    {
        var ground = new ConstructionBaseController();
        var site = new SceneObject
        {
            new NetworkEntity(ConstructionBaseState_Meta.Instance), ground, new TowerConstruction(),
            new BoxCollider { Size = new(3, 1, 3), Layer = Layers.Construction },
        };
        if (World.Current.Options.IsHeadless) return site;
        (ground.blueMaterial, ground.redMaterial, ground.grayMaterial) = (Paint("own"), Paint("enemy"), Nobodys());
        var figure = World.Current.Content.Get<Model>(Look).Build(ground.grayMaterial[0]);
        ground.standardRenderers = figure.GetAll<MeshRenderer>();
        site.Add(figure);
        return site;
    }

    /// <summary>The greys of a ruin, but fresh.</summary>
    static List<Material> Nobodys()
    {
        var ruin = Paint("own_ruin")[0];
        var stone = new Material(Shader.Diffuse, new(2.1f, 2, 1.9f)) { MainTexture = ruin.MainTexture, TextureOffset = ruin.TextureOffset };
        return [stone, stone];
    }

    /// <summary>Paint and glow lie on one palette.</summary>
    static List<Material> Paint(string skin)
    {
        var material = World.Current.Content.Get<MaterialList>(UnitMaterials.KeyOf(skin)).Materials[0];
        return [material, material];
    }
}
