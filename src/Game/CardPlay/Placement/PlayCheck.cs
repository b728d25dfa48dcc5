using UseEnergyResult = GameCore.Multiplayer.ServerEnergyController.UseEnergyResult;

namespace GameCore.Multiplayer;

/// <summary>What the server lets a player play.</summary>
public static class PlayCheck
{
    const float PushedAside = 1.5f, BesideSite = 0.1f;

    /// <summary>
    /// Why a play is refused; none when it is fine. The places are then on ground where the units can stand.
    /// </summary>
    public static string? Refusal(int connectionId, int teamId, Card card, PlayedCardInfo play)
    {
        if (connectionId != teamId) return $"connection {connectionId} is another player";
        if (!ServerMatchManager.Instance.GamePlaying || !SceneSetupManager.CurrentInstance.StartGameSetupCompleted)
            return "no match is running";
        if (ServerPlayerManager.Instance is not { } players
            || players.GetUserInfoByConnectionID(teamId) is not { } user)
            return "the player is not known";
        if (card.manaCost <= 0 || !user.Brings(card)) return "it is not in the deck";
        if (user.Hand is { } hand && !hand.Cards.Contains(card)) return "it is not in the hand";
        return PutOnGround(play, card, players.IndexOfPlayer(teamId))
            ?? (ServerEnergyController.GetControllerByTeamID(teamId)?.Try(card.manaCost, canUseQueue: true)
                is UseEnergyResult.Success or UseEnergyResult.QueuedSuccess ? null : "it can't be paid");
    }

    /// <summary>Puts the units of a play where they can stand, or tells why they can't.</summary>
    public static string? PutOnGround(PlayedCardInfo play, Card card, int player)
    {
        var places = play.SpawnPositions;
        if (places.Count != card.unitCount) return $"it has {card.unitCount} places, not {places.Count}";
        for (var i = 0; i < places.Count; i++)
        {
            if (Ground(places[i], card, player) is not { } ground) return $"{places[i]} is out of bounds";
            places[i] = ground;
        }
        return null;
    }

    static Vector3? Ground(Vector3 wish, Card card, int player)
    {
        if (!float.IsFinite(wish.X + wish.Y + wish.Z)) return null;
        var legal = SceneSetupManager.CurrentInstance.MoveIntoPlayArea(wish, card, player);
        if (Vector3.Distance(legal, wish) > Reach(card)) return null;
        var room = PlacementRules.FindRoom(card.usesNavMeshPlacement ? wish : wish with { Y = 0 }, card);

        // Server and clients know by its place what was built on captured ground, so the very middle of a site is kept for that.
        return room is { } place && PlacementRules.HalfSize(card) != default && SceneLayoutManager.IsCapturedGround(place)
            ? place + new Vector3(0, 0, player == 0 ? -BesideSite : BesideSite) : room;
    }

    /// <summary>
    /// The card's middle has to be in the play area. Its units stand about it, and a building there may have pushed them
    /// over the line.
    /// </summary>
    static float Reach(Card card)
    {
        PlacementRules.CalculateUnitPatternOffsets(card, false, out var offsets);
        return offsets.Take(card.unitCount).Select(offset => offset.Length()).DefaultIfEmpty().Max()
            + 2 * PlacementRules.HalfSize(card).Length() + PushedAside;
    }
}
