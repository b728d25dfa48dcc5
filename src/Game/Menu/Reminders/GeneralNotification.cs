using System.Text.Json.Serialization;

namespace NotificationSystem;

/// <summary>Something that the player may be reminded of while he is away.</summary>
public sealed class GeneralNotification
{
    /// <summary>It has been scheduled since the game was started.</summary>
    [JsonIgnore] public bool sendedOneTime;

    /// <summary>Once is enough until the game is started again.</summary>
    public bool justOneTime;

    /// <summary>It is scheduled when the player goes, and taken back when he comes.</summary>
    public bool startAtQuit = true, cancelAtEnter = true;

    /// <summary>It comes when the chest that is opening is ready.</summary>
    public bool isChest;

    public string notificationTag = "";

    /// <summary>Keys of what it says.</summary>
    public string title = "", text = "";

    /// <summary>Its picture, or the game's own.</summary>
    public string largeIconName = "pictures/app_icon";

    /// <summary>How long after the player has gone.</summary>
    public int seconds, minutes, hours;

    public TimeSpan Delay => new(hours, minutes, seconds);
}
