using Engine.Interface;
using GameCore.ProfileSystem;
using GameCore.UI;
using GameData;
using PopupSystem;

namespace Workbench.Play;

/// <summary>Takes all that waits on the road, the journey, the pass, the calendar and in letters.</summary>
sealed partial class SpendBench
{
    static readonly Reward[] gifts = [new() { Coins = 150 }, new() { Chest = "Super" }, new() { Gems = 15 }];

    /// <summary>Ways take turns, so that each kind of reward meets each of them.</summary>
    int taken;


    void TakeAllRewards()
    {
        books.PlayForWeeks(trophies: 350, experience: 200, level: 4, crowns: 33);
        Person.Tap("Menu.Battle");
        game.World.Run(static () => ProfileManager.Instance.LoginAsGuest()); // as after a battle
        Person.WaitFor("the new arena", static () => IsOpen(NewArenaReachedPopup.Key), 30);
        Look(2);
        Person.WaitFor("the menu again", () => Person.CanTap("TrophyRoad"), 30, () => Person.TapIfThere("Continue")); // there are levels, too
        TakeAll("TrophyRoad", ArenaPopupPanel.Key, "road/", 6, "Take");
        TakeAll("Menu.Journey", KingsJourneyPopupPanel.Key, "journey/", 4);
        TakeAll("Pass", BattlePassPopupPanel.Key, "pass/", 6);
        for (var day = 1; day <= 3; day++)
        {
            TakeAll("Menu.Daily", DailyRewardPopup.Key, "day/", 1);
            books.SleepOneNight();
        }
    }

    void TakeAllLetters()
    {
        Person.Tap("Menu.Battle");
        Look(1);
        SendGifts();
        TakeLetters();
        SendGifts();
        TakeMessages();
    }

    void SendGifts()
    {
        foreach (var gift in gifts) books.SendLetter(gift);
    }

    /// <param name="tap">Takes it.</param>
    /// <param name="isSeen">Whether the screen says so; not needed where a chest does.</param>
    /// <param name="again">What one does who sees nothing happen.</param>
    void Take(string what, string deed, Action tap, Func<bool> isSeen, Action again)
    {
        var (before, way) = (books.Deeds(deed), (Way)(taken++ % 3));
        Finish(tap, way);
        Insist(() => IsRevealing() || books.Deeds(deed) > before && isSeen(), again, what);
        Look(2);
        Reveal();
        Look(1);
        Settle(what, deed, before, way);
    }

    /// <param name="way">The button of the menu that leads there.</param>
    /// <param name="then">What is tapped in the popup that asks once more.</param>
    void TakeAll(string way, string popup, string deed, int count, string? then = null)
    {
        Person.Tap(way);
        Person.WaitFor($"what waits in {popup}", () => Waiting() is not null, 30);
        Look(2);
        for (var i = 0; i < count; i++)
        {
            var button = game.World.Run(Waiting) ?? throw new InvalidOperationException($"Nothing waits in {popup}.");
            if (then is not null)
            {
                TapIt();
                Look(1);
            }
            Take($"{popup} {game.World.Run(() => PlaceOf(button))}", deed, then is null ? TapIt : () => Person.Tap(then), () => button.IsDestroyed, () =>
            {
                if (then is not null && Person.TapIfThere(then)) return;
                if (game.World.Run(() => !button.IsDestroyed && button.IsUsable)) TapIt();
            });

            void TapIt() => Person.Tap(() => button.Box);
        }
        if (game.World.Run(Waiting) is { } left) throw new InvalidOperationException($"{PlaceOf(left)} of {popup} offers what was taken.");
        Person.Tap("Close");
        Look(1);

        Button? Waiting() => !IsOpen(popup) ? null : PopupManager.Instance!.GetPanelInstance(popup)!.Self.GetAll<Button>()
            .Find(static button => button.Self.Name == "Collect" && button.Self.ActiveInHierarchy);
    }

    /// <summary>The step, level or day that it belongs to: they are numbered.</summary>
    static string PlaceOf(Button button)
    {
        var place = button.Self;
        while (place.Parent is { } parent && !char.IsDigit(place.Name[^1])) place = parent;
        return place.Name;
    }

    /// <summary>Those of the friends' popup, one of which greets every newcomer.</summary>
    void TakeLetters()
    {
        Person.Tap("Inbox");
        for (var i = 0; i <= gifts.Length; i++)
        {
            Person.WaitFor("the letters", () => Letters().Count > gifts.Length, 30);
            Look(1);
            Person.Tap(() => Letters()[i].ItemOpenButton.Box);
            Look(1);
            Take($"letter {i + 1}", "letter/", () => Person.Tap("Claim"), static () => false, () => Person.TapIfThere("Claim"));
            Person.Tap("Close");
        }
        Person.Tap("Close");
        Look(1);

        static List<SocialInboxItem> Letters() => IsOpen(SocialPopupPanel.Key)
            ? PopupManager.Instance!.GetPanelInstance(SocialPopupPanel.Key)!.Self.GetAll<SocialInboxItem>()
            : [];
    }

    /// <summary>Those of the side menu, which can be taken without a line as well: the backend hears of it when one looks again.</summary>
    void TakeMessages()
    {
        for (var i = 0; i < gifts.Length; i++)
        {
            Open();
            Person.Tap(() => Messages()[i].Self.Box());
            Look(1);
            Take($"message {i + 1}", "letter/", () => Person.Tap("ClaimMessage"), () => !Person.CanTap("ClaimMessage"), LookAgain);
            LeaveList();
        }

        void LookAgain()
        {
            LeaveList();
            Open();
        }

        void LeaveList()
        {
            while (Person.TapIfThere("Close")) Look(1);
        }

        void Open()
        {
            Person.Tap("More");
            Look(1); // it slides in
            Person.Tap("SideMenu.Letters");
            Person.WaitFor("the messages", () => Messages().Count > gifts.Length, 30);
            Look(1);
        }

        static List<MessageItem> Messages() => InBoxUI.InstanceExists ? InBoxUI.Instance.Self.GetAll<MessageItem>() : [];
    }
}
