using DataManagement;

namespace GameCore.Multiplayer;

/// <summary>The players of a tutorial match. Nobody else is asked about them.</summary>
public sealed partial class ServerPlayerManager
{
    /// <summary>How well the trainer plays, from 0 to 1.</summary>
    public float SinglePlayerBotDebugSkillRange;

    public void SetupTutorial()
    {
        playerInfos.AddRange([
            new()
            {
                Id = Architecture.SinglePlayerID, IsMe = true, Name = "Trainee", MatchToken = "TUTORIAL", TeamState = new(),
                UserID = ProfileSystem.ProfileManager.Instance.MyProfileInfo?.UserID ?? 0,
            },
            new()
            {
                Id = PracticeDummyConnectionId, IsBot = true, Name = "Trainer AI", MatchToken = "BOT", CurrentTrophies = 50,
                TeamState = new(),
            }]);
        BotOpponentPlayer = new() { SkillModifierRange = SinglePlayerBotDebugSkillRange };
        serverUserInfos.Add(new()
        {
            ConnectionId = Architecture.SinglePlayerID, UserMatchToken = "TUTORIAL", GameState = BotOpponentPlayer,
            Deck = [.. ClientPlayerManager.Deck.Select(static card => card.backendID)],
            Inventory = new()
            {
                CardInventoryDto = DataHandler.Instance.GetTutorialUserInventory().Result!,
                TowerDtos = DataHandler.Instance.GetTutorialUserTowers().Result!,
            },
        });
    }
}
