using System.Text.Json.Serialization;

/// <summary>The catalogue for those who need the cards themselves, whether or not the backend has been asked.</summary>
public sealed class CardsList : ScriptableSingleton<CardsList>
{
    AllCardsList? shipped;

    [JsonIgnore]
    public AllCardsList AllCardsList => global::AllCardsList.Instance
        ?? (shipped ??= global::AllCardsList.Of(GameTables.Current));
}
