/// <summary>What every network of a battle has: the table of all that travels, and the templates of its entities.</summary>
public static class BattleNetwork
{
    public static void Define()
    {
        var network = Network.Current;
        if (network.Defaults is not null) return;
        network.Defaults = new() { Schema = BattleSchema.Table };
        network.Entities.Templates = new AddressableZarnPrefabPool();
        network.Log.Add(new VoduroDereve(AnalyticManager.HandleNetworkError));
    }
}
