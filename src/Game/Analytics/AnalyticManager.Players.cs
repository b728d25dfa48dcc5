using Game.Analytics;

/// <summary>How far a battle has come. The names are those of the events.</summary>
public enum BattleState
{
    battle_request, battle_start, battle_end, battle_win, battle_lose, battle_draw, battle_not_completed,
}

/// <summary>How a player has signed in.</summary>
public enum AuthMethod { Apple, Google, Anonymous }

/// <summary>What players do with their accounts and their money, and how their battles go.</summary>
public sealed partial class AnalyticManager
{
    const string UserId = "user_id";

    public void HandleSessionStartEvent(string userId) =>
        Tell(nameof(HandleSessionStartEvent), EventNames.Common.SessionStart, to =>
        {
            Track(to, CadrelEvents.Common.SessionStart, UserId, userId);
            to.Product.Log(ProductPrefix + EventNames.Common.SessionStart);
        });

    public void HandleBattleStateEvent(BattleState state, string? userId)
    {
        var (name, token) = state switch
        {
            BattleState.battle_request => (EventNames.Battle.Request, CadrelEvents.Battle.Request),
            BattleState.battle_start => (EventNames.Battle.Start, CadrelEvents.Battle.Start),
            BattleState.battle_end => (EventNames.Battle.End, CadrelEvents.Battle.End),
            BattleState.battle_win => (EventNames.Battle.Win, CadrelEvents.Battle.Win),
            BattleState.battle_lose => (EventNames.Battle.Lose, CadrelEvents.Battle.Lose),
            BattleState.battle_draw => (EventNames.Battle.Draw, CadrelEvents.Battle.Draw),
            BattleState.battle_not_completed => (EventNames.Battle.NotCompleted, CadrelEvents.Battle.NotCompleted),
            _ => default,
        };
        if (name is null) return;
        Tell(nameof(HandleBattleStateEvent), name, to =>
        {
            Track(to, CadrelEvents.Battle.State, "Battle State", name);
            to.Product.Log(ProductPrefix + EventNames.Battle.State);
            to.Product.Log(ProductPrefix + name);
            to.Attribution.Track(new() { Name = token });
            to.Social.Log(name, User(userId));
            to.Game.Custom(name, fields: User(userId));
        });
    }

    public void HandleBattleDisconnectEvent() =>
        Report(nameof(HandleBattleDisconnectEvent), EventNames.Battle.Disconnect, CadrelEvents.Battle.Disconnect, "GAP");

    public void HandleLevelUpEvent(int level) => TellOfPlayer(nameof(HandleLevelUpEvent), nameof(HandleLevelUpEvent), to =>
    {
        Track(to, CadrelEvents.Common.LevelUp, "Level", $"{level}");
        to.Product.Log(ProductPrefix + EventNames.Common.LevelUp);
        to.Social.Log(ISocialEvents.LevelAchieved, new() { [ISocialEvents.Level] = level });
        to.Game.Completed("level", level);
    });

    public void HandleRevenueEvent(decimal amount, string currency, string? transactionId, string productId) =>
        TellOfPlayer(nameof(HandleRevenueEvent), nameof(HandleRevenueEvent), to =>
        {
            to.Attribution.Track(new()
            {
                Name = CadrelEvents.Revenue.EventRevenue, Revenue = (double)amount, Currency = currency,
                TransactionId = transactionId,
            });
            to.Product.Log(ProductPrefix + EventNames.Revenue.EventRevenue);
            to.Game.Purchase(currency, (int)(amount * 100), "General", productId, "shop");
        });

    /// <summary>The attribution service has no token for this: it is not told.</summary>
    public void HandlePurchaseFailEvent(string productId, string reason)
    {
        const string name = EventNames.Revenue.PurchaseFail;
        TellOfPlayer(nameof(HandlePurchaseFailEvent), name, to =>
        {
            var details = $"{name}_{productId}_{reason}";
            to.Product.Log(ProductPrefix + name);
            to.Social.Log(name);
            to.Social.Log(details);
            to.Game.Custom(details);
        });
    }

    public void HandleLoginEvent(string userId, AuthMethod method)
    {
        var (name, token) = method switch
        {
            AuthMethod.Apple => (EventNames.Login.Apple, CadrelEvents.Login.Apple),
            AuthMethod.Google => (EventNames.Login.Google, CadrelEvents.Login.Google),
            _ => (EventNames.Login.Anonymous, CadrelEvents.Login.Anonymous),
        };
        TellOfPlayer(nameof(HandleLoginEvent), name, to =>
        {
            Track(to, token, UserId, userId);
            to.Product.Log(ProductPrefix + name);
            Track(to, CadrelEvents.Login.Default, UserId, userId);
            TellOfAccount(to, EventNames.Login.Default, name, userId);
        });
    }

    public void HandleRegisterEvent(string userId, AuthMethod method)
    {
        var (name, token) = method switch
        {
            AuthMethod.Apple => (EventNames.Register.Apple, CadrelEvents.Register.Apple),
            AuthMethod.Google => (EventNames.Register.Google, CadrelEvents.Register.Google),
            _ => (EventNames.Register.Anonymous, CadrelEvents.Register.Anonymous),
        };
        if (CommandLine.Current.IsEditor) Record(EventNames.Register.Default);
        TellOfPlayer(nameof(HandleRegisterEvent), name, to =>
        {
            Track(to, token, UserId, userId);
            to.Product.Log(ProductPrefix + name);
            Track(to, CadrelEvents.Register.Default, UserId, userId);
            to.Product.Log(ProductPrefix + EventNames.Register.Default);
            TellOfAccount(to, EventNames.Register.Default, name, userId);
        });
    }

    static void TellOfAccount(AnalyticsServices to, string what, string how, string userId)
    {
        to.Social.Log(what, User(userId));
        to.Social.Log(how, User(userId));
        to.Game.Custom(what, fields: User(userId));
        to.Game.Custom(how, fields: User(userId));
    }

    public void HandleFirstOpenEvent()
    {
        const string name = EventNames.Common.FirstOpen;
        TellOfPlayer(nameof(HandleFirstOpenEvent), name, to =>
        {
            to.Attribution.Track(new() { Name = CadrelEvents.Common.FirstOpen });
            to.Product.Log(ProductPrefix + name);
            to.Social.Log(name);
            to.Game.Custom(name);
        });
    }

    static void Track(AnalyticsServices to, string token, string key, string value) => to.Attribution.Track(new()
    {
        Name = token, Properties = new() { [key] = value }, PartnerProperties = new() { [key] = value },
    });

    static Dictionary<string, object>? User(string? id) => id is null ? null : new() { [UserId] = id };

    /// <summary>A match server signs in too, but is no player.</summary>
    static void TellOfPlayer(string operation, string record, Action<AnalyticsServices> send)
    {
        if (CommandLine.Current.IsEditor || !CommonVars.IsServer) Tell(operation, record, send);
    }
}
