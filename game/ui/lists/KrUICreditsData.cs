namespace Kr.UI;

/// <summary>Who made the game, in the order of the list. Content registers it.</summary>
public sealed class KrUICreditsData(params KrUICreditsDataEntry[] entries)
{
    public const string creditsDataPath = "UI/CreditsData";

    public List<KrUICreditsDataEntry> dataEntries = [.. entries];

    /// <summary>Null when the game was delivered without credits.</summary>
    public static KrUICreditsData? LoadCreditsData() =>
        Resources.Exists<KrUICreditsData>(creditsDataPath) ? Resources.Load<KrUICreditsData>(creditsDataPath) : null;
}
