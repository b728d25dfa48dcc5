using VelnorHttpService.Velnor.NotificationService;
using VelnorHttpService.Velnor.NotificationService.Dto;

namespace GameCore.UI;

/// <summary>
/// The player's messages, also without a line: what he does with them counts at once, and the backend hears of it as soon
/// as it can. Until it has, its own list isn't read, which would undo it.
/// </summary>
public sealed class InBoxManager : ScriptableSingleton<InBoxManager>
{
    const int MostMessages = 200;
    const double NextTry = 5;

    bool _initialized;
    Scheduled? nextTry;

    /// <summary>In the order of the backend.</summary>
    public List<Message> Messages { get; private set; } = [];

    public int Unread
    {
        get
        {
            var count = 0;
            foreach (var message in Messages) count += message.isRead ? 0 : 1;
            return count;
        }
    }

    /// <summary>Something has been loaded since the game began.</summary>
    public bool IsReady { get; private set; }

    public static void Initialize()
    {
        if (Instance._initialized) return;
        Instance._initialized = true;
        var saver = new SceneObject("Inbox Manager Callback Provider") { new InboxManagerCallbackProvider() };
        World.Current.Spawn(saver);
        saver.KeepAcrossScenes();
    }

    // ---- Loading ----

    public void FetchMessages() => SendCachedInboxActions();

    /// <summary>The oldest first, and one after the other.</summary>
    void SendCachedInboxActions()
    {
        var waiting = InBoxData.Data.ActionsToSend;
        if (waiting.Count == 0)
        {
            Log.Info("Inbox: End Caches");
            LoadMessages(inSyncWithServer: true);
            return;
        }
        var first = waiting[0];
        Log.Info($"{first.messageId}, {first.actionType}");
        UpdateNotificationStatus(first, () =>
        {
            if (first.actionType == InBoxCloudAction.InBoxCloudActionType.Claim) InventoryManager.Instance?.UpdateInventory();
            Next("Inbox: Send Cache Action success");
        }, error =>
        {
            if (error.Error?.Reason == ErrorCode.Unknown)
            {
                Next("Inbox: The message is no longer there"); // or nothing behind it would ever be sent
                return;
            }
            Log.Info($"Inbox: Send Cache Action failed: {error.Error?.Message}");
            LoadMessages(inSyncWithServer: false);
            TryAgain();
        });

        void Next(string words)
        {
            Log.Info(words);
            waiting.Remove(first);
            InBoxData.Data.Save();
            SendCachedInboxActions();
        }
    }

    void LoadMessages(bool inSyncWithServer)
    {
        if (!inSyncWithServer)
        {
            Take(IsReady ? Messages : InBoxData.Data.LastLoadedMessages);
            return;
        }
        Log.Info("Inbox: Fetching Inbox...");
        NotificationService.Instance!.GetAll(new() { maxResultCount = MostMessages, skipCount = 0 }, page =>
        {
            Take([.. page.items.Select(item => Known(new(item)))]);
            SaveInbox();
            Log.Info("Inbox: Fetched messages from cloud");
        }, _ =>
        {
            Take(IsReady ? Messages : InBoxData.Data.LastLoadedMessages);
            Log.Info("Inbox: Couldnt fetch inbox!");
        });
    }

    /// <summary>One that the player has open stays the same: what he does with it counts in the new list.</summary>
    Message Known(Message told)
    {
        if (Messages.Find(message => message.id == told.id) is not { } known) return told;
        (known.date, known.isRead, known.isClaimed) = (told.date, known.isRead || told.isRead, known.isClaimed || told.isClaimed);
        return known;
    }

    /// <summary>Whoever shows them, shows these.</summary>
    public void Take(List<Message> messages)
    {
        (Messages, IsReady) = (messages, true);
        if (InboxButtonAndNotificationManager.InstanceExists) InboxButtonAndNotificationManager.Instance.UpdateNotificationCount();
        if (InBoxUI.InstanceExists) InBoxUI.Instance.ListMessages();
    }

    // ---- What the player does ----

    public void ReadMessage(Message message)
    {
        if (message.isRead) return;
        message.isRead = true;
        Tell(message, InBoxCloudAction.InBoxCloudActionType.Read, "read");
    }

    /// <summary>The backend grants the gift, and tells what to show. Without a line it will, and what the player has is read anew then.</summary>
    /// <exception cref="Refusal">The gift can't be had, and stays as it was.</exception>
    public async Task ClaimMessage(Message message)
    {
        if (message.isClaimed) return;
        message.isClaimed = true;
        var reply = await InboxService.Instance!.ClaimRewardAsync(message.id);
        if (reply.Refusal is { } reason)
        {
            message.isClaimed = false;
            throw new Refusal(reason);
        }
        if (reply.Result is { } gift)
        {
            await ChestReveal.Show(chest: null, gift.rewardItems);
            return;
        }
        Notice.Show("Letters.Claimed");
        Tell(message, InBoxCloudAction.InBoxCloudActionType.Claim, "claim", static () => InventoryManager.Instance?.UpdateInventory());
    }

    public void DeleteMessage(Message message)
    {
        Messages.Remove(message);
        Tell(message, InBoxCloudAction.InBoxCloudActionType.Delete, "delete");
    }

    void Tell(Message message, InBoxCloudAction.InBoxCloudActionType type, string name, Action? then = null)
    {
        var action = new InBoxCloudAction(message.id, type);
        UpdateNotificationStatus(action, () =>
        {
            Log.Info($"Inbox: Synced {name} with server");
            then?.Invoke();
        }, _ =>
        {
            InBoxData.Data.ActionsToSend.Add(action);
            SaveInbox();
            Log.Info($"Inbox: Failed sync {name} with server");
            TryAgain();
        });
    }

    /// <summary>A gift that was taken without a line comes as soon as there is one.</summary>
    void TryAgain()
    {
        nextTry?.Cancel();
        nextTry = World.Current.Scheduler.After(NextTry, FetchMessages, realTime: true);
    }

    static void UpdateNotificationStatus(InBoxCloudAction action, Action done, OnError failed) =>
        NotificationService.Instance!.UpdateNotificationStatus(new()
        {
            id = action.messageId,
            isRead = action.actionType == InBoxCloudAction.InBoxCloudActionType.Read ? true : null,
            isClaimed = action.actionType == InBoxCloudAction.InBoxCloudActionType.Claim ? true : null,
            isDelete = action.actionType == InBoxCloudAction.InBoxCloudActionType.Delete ? true : null,
        }, _ => done(), failed);

    /// <summary>Before anything was loaded, an empty list would take the place of the saved one.</summary>
    public void SaveInbox()
    {
        if (!IsReady) return;
        InBoxData.Data.LastLoadedMessages = Messages;
        InBoxData.Data.Save();
    }

    /// <summary>Somebody else plays on this device now.</summary>
    public void Forget()
    {
        nextTry?.Cancel();
        (Messages, IsReady) = ([], false);
        InBoxData.DeleteSave();
    }

    /// <summary>The list as it was last seen, and what the backend hasn't heard of.</summary>
    public sealed class InBoxData : Saveable<InBoxData>
    {
        public List<Message> LastLoadedMessages = [];
        public List<InBoxCloudAction> ActionsToSend = [];
    }

    public sealed record InBoxCloudAction(string messageId, InBoxCloudAction.InBoxCloudActionType actionType)
    {
        public enum InBoxCloudActionType { Read, Claim, Delete }
    }

    sealed class InboxManagerCallbackProvider : Scenelet
    {
        protected override void OnPause(bool paused)
        {
            if (paused) Instance.SaveInbox();
        }

        protected override void OnQuit() => Instance.SaveInbox();
    }
}

/// <summary>A message, as it is kept on this device.</summary>
public sealed class Message
{
    public string id = "", title = "", subTitle = "", imageUrl = "", description = "", date = "", from = "";
    public MessageType type;

    /// <summary>What comes with it; empty for news.</summary>
    public List<string> reward = [];
    public bool isRead, isClaimed;

    public Message() { }

    public Message(NotificationDto item)
    {
        (id, title, subTitle, imageUrl) = (item.Id ?? "", item.Title ?? "", item.SubTitle ?? "", item.ImageUrl ?? "");
        (description, from, type) = (item.Description ?? "", item.From ?? "", item.MessageType);
        date = item.CreationTime.ToLocalTime().ToString("d", Texts.Current.Culture);
        (isRead, isClaimed) = (item.IsRead, item.IsClaimed);
        reward = item.Reward is { Length: > 0 } gifts ? [.. gifts.Split(',')] : [];
    }
}
