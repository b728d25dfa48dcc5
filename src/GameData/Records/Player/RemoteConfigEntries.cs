namespace VelnorHttpService.Velnor.RemoteConfigService.Dto;

public enum ExtensionTypes { Product, ProductBucket }

public sealed class GetRemoteConfigByNameInput
{
    public string? name { get; set; }
}

/// <summary>A named entry of the configuration that the backend holds.</summary>
public sealed class RemoteConfigDto
{
    public ExtensionSettingDto? ExtensionSetting { get; set; }
    public string? ExtensionData { get; set; }
    public string? PrepareExtensionData { get; set; }
}

public sealed class ExtensionSettingDto
{
    public string? Name { get; set; }
    public ExtensionTypes Type { get; set; }
    public string? Setting { get; set; }
}
