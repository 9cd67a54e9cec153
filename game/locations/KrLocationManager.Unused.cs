namespace Kr;

// What the delivered game never uses.
public partial class KrLocationManager
{
    /// <summary>Adds all of a type to the list, and tells whether it has any now.</summary>
    [Unused]
    public bool GetLocations(KrLocationType type, KrEVOStage evoStage, List<KrLocation> locations)
    {
        locations.AddRange(staticLocations.Values.Concat(customLocations.Values).Where(location => location.Equals(type, evoStage)));
        return locations.Count > 0;
    }

    [Unused] public bool LocationExists(string locationId) => GetLocation(locationId) is not null;

    [Unused] public KrLocationContextMenu? GetLocationContextMenu(string locationID) => GetLocation(locationID)?.ContextMenu;

    /// <summary>Without a stage, the bank of the place where the player is.</summary>
    [Unused]
    public static string GetBankID(KrEVOStage stage) =>
        IdIn(stage == KrEVOStage.None ? Instance.GetCurrentStage() : stage, "BankEVO1", "BankEVO2", "BankEVO3");
}
