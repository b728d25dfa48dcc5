namespace GameCore.AdressableManagement;

/// <summary>Labels of content that is fetched together, in this order.</summary>
public sealed class LabelData(params List<string> references) : Asset
{
    public List<string> References => references;
}

/// <summary>The name of a group of content.</summary>
public sealed class AddressableGroup : Asset;
