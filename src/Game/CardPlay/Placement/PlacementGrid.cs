/*
 * Builds four flat fields of glowing tiles once, in the first player's coordinates, and afterwards
 * only switches, fades and stretches them. Show lights the fields that a mode asks for and fades
 * them in; ShowExtended does the same, then draws the near field out to a frontline. SetTeam turns
 * the whole grid for the second player, and SetGridMode allows for that turn when it picks a side.
 * Once lit, the grid ignores further calls to show it until Hide has run.
 */
using _Utilities;
using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>Lights the ground on which the card in hand may be played.</summary>
public sealed class PlacementGrid : SerializedFieldsSingleton<PlacementGrid>
{
    public enum GridMode { ShowFull, ShowHalf, ShowNegXExtended, ShowPosXExtended, ShowBothExtended }

    const float Width = 2 * PlacementRules.SideSpawnAreaLength, Length = PlacementRules.LengthSpawnArea;
    const float Front = 3, Extension = PlacementRules.TowerDeathAreaExpand, Height = 0.06f;

    static readonly Color light = "#BFEBFF";

    readonly SceneObject gridObject = new("Lights");
    readonly SceneObject fullVisibleMask, halfVisibleMask, leftVisibleMask, rightVisibleMask;
    readonly Material tiles = new(Shader.Glow), edge = new(Shader.Glow);

    // The first player's area; the second player's is turned about the middle.
    public PlacementGrid()
    {
        fullVisibleMask = Field(-Width / 2, -Length, Width, 2 * Length);
        halfVisibleMask = Field(-Width / 2, -Length, Width, Length - Front);
        // Both side fields start at z -3, where the near half ends, and reach to z 4, so they join
        // it without a gap.
        leftVisibleMask = Field(-Width / 2, -Front, Width / 2, Extension);
        rightVisibleMask = Field(0, -Front, Width / 2, Extension);
        foreach (var field in (SceneObject[])[fullVisibleMask, halfVisibleMask, leftVisibleMask, rightVisibleMask])
        {
            field.Active = false;
            gridObject.Add(field);
        }
        gridObject.Active = false;
        // The grid sits on the outer object and the lights below it, so switching the lights off
        // leaves the grid itself active.
        _ = new SceneObject("PlacementGrid") { this, gridObject };
    }

    public bool GridActive { get; private set; }

    /// <summary>Tiles with a bright line around them.</summary>
    SceneObject Field(float x, float z, float width, float depth)
    {
        const float step = 2, gap = 0.07f, line = 0.09f;
        var (ground, border) = (new MeshBuilder(), new MeshBuilder());
        // The last row is cut to what is left: the near half is 15 deep, so seven rows of 2 are
        // followed by one of 1. The 0.01 keeps rounding from adding a sliver.
        for (var left = x; left < x + width - 0.01f; left += step)
            for (var near = z; near < z + depth - 0.01f; near += step)
                Lay(ground, left + gap, near + gap,
                    Math.Min(step, x + width - left) - 2 * gap, Math.Min(step, z + depth - near) - 2 * gap);
        Lay(border, x, z, width, line);
        Lay(border, x, z + depth - line, width, line);
        Lay(border, x, z, line, depth);
        Lay(border, x + width - line, z, line, depth);
        return new SceneObject("Field") { Show(ground, tiles), new SceneObject("Border") { Show(border, edge) } };
    }

    static MeshRenderer Show(MeshBuilder mesh, Material material) =>
        new() { Mesh = mesh.Build(), SharedMaterials = [material], CastsShadow = false };

    static void Lay(MeshBuilder mesh, float x, float z, float width, float depth) =>
        mesh.Quad(At(x, z), At(x, z + depth), At(x + width, z + depth), At(x + width, z));

    static Vertex At(float x, float z) => new(new(x, Height, z), Vector3.UnitY);

    /// <summary>The second player, 1, has the other half.</summary>
    public void SetTeam(int team)
    {
        // The turn is added to the present angles, so a second call with 1 would undo the first.
        if (team == 1) Self.LocalAngles += new Vector3(0, 180, 0);
    }

    public void Show(GridMode mode)
    {
        if (GridActive) return;
        GridActive = gridObject.Active = true;
        SetGridMode(mode);
        this.Run(0, 1, 0.16f, Glow, Ease.OutCubic).RealTime();
    }

    /// <summary>
    /// All fields share these two materials, so one change fades them together.
    /// </summary>
    void Glow(float share) =>
        (tiles.Color, edge.Color) = (light with { A = 0.17f * share }, light with { A = 0.9f * share });

    /// <summary>
    /// Sides count as the field does. Turned about the middle, the second player's left field lies over positive x.
    /// </summary>
    public void SetGridMode(GridMode mode)
    {
        var isTurned = ClientPlayerManager.IsPlayer2;
        var (negative, positive) = isTurned ? (rightVisibleMask, leftVisibleMask) : (leftVisibleMask, rightVisibleMask);
        fullVisibleMask.Active = mode == GridMode.ShowFull;
        // The near half stays lit in the extended modes, because the side fields only add to it.
        halfVisibleMask.Active = mode != GridMode.ShowFull;
        negative.Active = mode is GridMode.ShowNegXExtended or GridMode.ShowBothExtended;
        positive.Active = mode is GridMode.ShowPosXExtended or GridMode.ShowBothExtended;
    }

    /// <summary>Lights the ground up to a frontline that moves.</summary>
    public void ShowExtended(int step, GridMode mode)
    {
        if (GridActive) return;
        Show(mode);
        if (mode == GridMode.ShowFull) return;
        // Asked for the first player whoever plays, since the grid is already turned for the
        // second.
        var front = PlacementRules.FrontlineOf(isFirstPlayer: true, step);
        halfVisibleMask.LocalScale = new(1, 1, 0);
        halfVisibleMask.LocalPosition = new(0, 0, -Length);
        // The field scales about z 0, so it is also shifted. For a front of -8 the share is 10 /
        // 15: the back stays at -12 - 6 = -18 and the front edge comes to -2 - 6 = -8.
        halfVisibleMask.Run(0, (front + Length) / (Length - Front), 0.5f, Stretch, Ease.OutCubic).RealTime();

        // It grows from the own back line, which stays where it is.
        void Stretch(float share) => (halfVisibleMask.LocalScale, halfVisibleMask.LocalPosition) =
            (new(1, 1, share), new(0, 0, Length * (share - 1)));
    }

    public void Hide() => GridActive = gridObject.Active = false;
}
