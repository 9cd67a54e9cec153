namespace Kr;

/// <summary>The player's options. They belong to the profile.</summary>
public static partial class KrGameSettings
{
    /// <summary>The options in use.</summary>
    public static GameSettingsData DataInstance { get; set; } = new();
}
