using System.Text.Json;

namespace Backend.Economy;

/// <summary>The cards of the game. They never change while the backend runs, so their text is written once.</summary>
sealed class Catalogue(GameTables tables)
{
    readonly byte[] cards = JsonSerializer.SerializeToUtf8Bytes(new { Result = tables.Catalogue }, WireFormat.Options);

    public static void Map(IEndpointRouteBuilder players) =>
        players.MapGet("api/services/app/CardClient/GetAllCards", (Catalogue catalogue) =>
            Results.Bytes(catalogue.cards, "application/json"));
}
