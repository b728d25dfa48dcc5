using ChestSystem;
using GameArchitecture;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;
using GameData;
using Units;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Play;

/// <summary>
/// What players come back for, once round: a scripted player wins a chest, opens it, lets a card rise, puts it into the
/// deck and meets it in the next battle at its new level. With --kill, the backend dies in each battle and between any two of these steps.
/// </summary>
sealed class LoopBench(Arguments arguments, PlayedGame game)
{
    const int MostBattles = 8; // bots get easier with each defeat
    const double UntilBackendDies = 15, LongestSettling = 60;

    Person Person => game.Person;

    public static void Run(Arguments arguments)
    {
        using var game = new PlayedGame(arguments);
        game.World.Run(() => PlayBench.TakeOwnBackend(isNew: false, arguments["profile"]));
        GameProgram.Start(game.World);
        try
        {
            new LoopBench(arguments, game).Play();
        }
        finally
        {
            game.Save();
        }
    }

    void Play()
    {
        WinAChest();
        OpenIt();
        var card = LetACardRise();
        PutIntoTheDeck(card);
        MeetItAgain(card);
    }

    /// <summary>Taps until it has led somewhere: the backend may be on its way back.</summary>
    void Tap(string button, string next) => TapUntil(next, () => Person.TapIfThere(button));

    void TapUntil(string next, Action tap)
    {
        for (var tries = 1; tries <= 6; tries++)
        {
            tap();
            Look(1);
            for (var i = 0; i < 20; i++)
            {
                if (Person.CanTap(next)) return;
                Person.Wait(0.5);
            }
        }
        throw new InvalidOperationException($"{next} has not come.");
    }

    T Ask<T>(Func<T> question) => game.World.Run(question);

    static UserGameStateDto State => ProfileManager.Instance.UserGameStateDto!;

    /// <summary>In real battles, as many as it takes. What the player has then is what one win brings.</summary>
    void WinAChest()
    {
        Person.WaitForMenu();
        Person.WaitFor("the player's state", static () => ProfileManager.Instance.UserGameStateDto is not null, 30);
        var (battles, before) = (1, Ask(Possessions));
        while (!WinsABattle())
            if (battles++ == MostBattles) throw new InvalidOperationException($"The player has won none of {MostBattles} battles.");
        var rules = GameTables.Of(game.World.Options.AssetFolder).Match;
        var due = (before.Matches + battles, before.Wins + 1, before.Chests + 1, before.Coins + rules.Coins);
        Person.WaitFor($"{due}, after {before} (matches, wins, chests, coins)", () => Possessions() == due, LongestSettling);
        Tell($"A chest is won in battle {battles}");
    }

    static (long Matches, long Wins, int Chests, long Coins) Possessions()
    {
        ChestSlot?[] slots = [State.ChestSlot1, State.ChestSlot2, State.ChestSlot3, State.ChestSlot4];
        return (State.TotalMatch ?? 0, State.TotalBotWin ?? 0, slots.OfType<ChestSlot>().Count(), Have(ItemType.Coin));
    }

    bool WinsABattle()
    {
        var (hasWon, playedFor, seenAt, life) = (false, 0.0, game.World.Time.RealNow, arguments["kill"] == "early" ? 0.01 : UntilBackendDies);
        Person.Stepped += See;
        game.PlayMatch(() => Person.Tap("Battle"));
        Person.Stepped -= See;
        Tell(hasWon ? "The battle is won" : "The battle is not won");
        Person.WaitForMenu();
        Look(2);
        return hasWon;

        void See()
        {
            var (now, before) = (game.World.Time.RealNow, playedFor);
            if (Ask(static () => PlayedGame.IsPlaying)) playedFor += now - seenAt;
            seenAt = now;
            if (before < life && playedFor >= life) Kill();
            hasWon |= Ask(static () => ClientMatchManager.Instance.OrNone() is { IsWinner: true });
        }
    }

    /// <summary>There are gems for the time that it takes.</summary>
    void OpenIt()
    {
        var (before, gems, price) = Ask(static () =>
            (Owned(), Have(ItemType.Gem), ChestListManager.Instance.GetChest(State.ChestSlot1!.ChestId)!.maxGemToUnlock));
        Tap("Chest", "Start");
        Tap("Start", "Chest");
        Tap("Chest", "OpenNow");
        Tap("OpenNow", "Content");
        Tap("Content", "CollectAll"); // the chest itself
        Tap("CollectAll", "Collect");
        Tap("Collect", "Menu.Cards");
        var (after, paid) = Ask(() => (Owned(), gems - Have(ItemType.Gem)));
        if (after <= before) throw new InvalidOperationException($"There were {before} copies of cards before, and {after} after the chest.");
        if (paid != price) throw new InvalidOperationException($"The chest took {paid} gems in place of {price}.");
        Tell($"It held {after - before} cards");
    }

    static long Owned() => AllCardsList.Instance!.AllCards.Sum(static card => InventoryManager.Instance!.GetCardCount(card.Name) + 1L);

    /// <summary>One that can be seen on the field, and if possible one that has never fought for the player.</summary>
    Card LetACardRise()
    {
        Tap("Menu.Cards", "Sort");
        Look(1);
        var tile = Ask(static () => VevovuPanel.Instance.collectionCards.Concat(VevovuPanel.Instance.deckCards).FirstOrDefault(static card =>
            card is { Self.ActiveInHierarchy: true, IsLocked: false, CanUpgrade: true, Card.type: Card.CardType.Unit or Card.CardType.Objective }))
            ?? throw new InvalidOperationException("No card can rise.");
        var card = Ask(() => tile.Card!);
        var (level, coins, price) = Ask(() => (LevelOf(card), Have(ItemType.Coin), tile.UpgradeGoldCost));
        TapUntil("Card.Upgrade", () => Person.Tap(() => tile.Box));
        Tap("Card.Upgrade", "Upgrade");
        Tap("Upgrade", "Continue");
        Tap("Continue", "Menu.Battle");
        var now = Ask(() => LevelOf(card));
        if (now != level + 1) throw new InvalidOperationException($"{card.Name} was to rise to {level + 1} and stands at {now}.");
        var paid = coins - Ask(static () => Have(ItemType.Coin));
        if (paid != price) throw new InvalidOperationException($"The rise of {card.Name} took {paid} coins in place of {price}.");
        Tell($"{card.Name} has risen to level {now} for {paid} coins");
        return card;
    }

    static int LevelOf(Card card) => UserCardManager.Instance!.LevelOfCard(card);
    static long Have(ItemType type) => InventoryManager.Instance!.GetItemCount(type);

    void PutIntoTheDeck(Card card)
    {
        if (!Ask(() => IsInDeck(card)))
        {
            TapUntil("Card.Use", () => Person.Tap(() => VevovuPanel.Instance.collectionCards.Find(tile => tile.Card == card)!.Box));
            Tap("Card.Use", "Cancel");
            Person.Tap(static () => VevovuPanel.Instance.deckCards[0].Box);
            Look(1);
        }
        Person.WaitFor("the deck with the card", () => IsInDeck(card), 10);
        Tell("It is in the deck");
    }

    static bool IsInDeck(Card card) => UserCardManager.Instance!.GetChosenDeck().Contains(card);

    void MeetItAgain(Card card)
    {
        Tap("Menu.Battle", "Battle");
        var (level, seen) = (Ask(() => LevelOf(card)), 0);
        Person.Favourite = card.Name;
        Person.Stepped += () => seen = Math.Max(seen, Ask(() => LevelOnField(card.Name)));
        game.PlayMatch(() => Person.Tap("Battle"));
        if (seen != level) throw new InvalidOperationException($"{card.Name} came to the field at level {seen} in place of {level}.");
        Tell($"{card.Name} fought at level {seen}");
    }

    static int LevelOnField(string card)
    {
        if (!ClientMatchManager.GamePlaying) return 0;
        foreach (var unit in ClientUnitManager.Instance.AllTeamUnits.Find(static team => team.TeamId == Architecture.ConnectionID)?.AllUnits ?? [])
            if (unit.Name.Split('(')[0] == card) return (unit.State as IUnitState)?.Level ?? 0;
        return 0;
    }

    /// <summary>Takes two pictures on the way.</summary>
    void Look(double seconds)
    {
        Person.Wait(seconds / 2);
        game.Shoot();
        Person.Wait(seconds / 2);
        game.Shoot();
    }

    void Tell(string words)
    {
        Console.WriteLine(words);
        if (!Kill()) return;
        Person.Wait(0.5);
    }

    bool Kill()
    {
        if (arguments["kill"] is null) return false;
        game.World.Run(() => LocalBackend.Current.Started?.Kill(entireProcessTree: false));
        return true;
    }
}
