using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>How the ground looks: in its owner's colour, and gone while it can't be used.</summary>
public sealed partial class ConstructionBaseController
{
    public List<MeshRenderer> standardRenderers = [], renderersWithGlowMat = [];

    // What is seen of it is painted with the first of these, what glows with the second.
    public List<Material> blueMaterial = [], redMaterial = [], grayMaterial = [];

    int seenTeam;

    void FollowOnClient()
    {
        BuildSigns.Instance?.Watch(this);
        State.AddCallback(ZarnAssets.ConstructionBaseState.Team, OnTeamSet_Client);
        State.AddCallback(ZarnAssets.ConstructionBaseState.IsVisible, OnBaseVisibleStatusChanged_Client);
    }

    void OnTeamSet_Client()
    {
        CurrentTeam = State.Team;
        var isCaptured = CurrentTeam != 0 && CurrentTeam != seenTeam;
        seenTeam = CurrentTeam;
        if (isCaptured && Self.Position.X <= 0) DropMarks.ShowLine(Self.Position.Z, isOwn: CurrentTeam == Architecture.ConnectionID);
        SetMaterial(CurrentTeam == 0 ? grayMaterial
            : CurrentTeam == Architecture.ConnectionID ? blueMaterial : redMaterial);
        BaseTeamChanged?.Invoke();
    }

    void SetMaterial(List<Material> materials)
    {
        if (materials is not [var paint, var glow, ..]) return;
        foreach (var renderer in standardRenderers) renderer.SharedMaterial = paint;
        foreach (var renderer in renderersWithGlowMat) renderer.SharedMaterial = glow;
    }

    void OnBaseVisibleStatusChanged_Client()
    {
        foreach (var renderer in standardRenderers.Concat(renderersWithGlowMat)) renderer.Enabled = State.IsVisible;
    }
}
