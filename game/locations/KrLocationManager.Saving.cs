/*
 * Saves the map's locations and the found flags of the medals, and on restoring writes both into
 * the objects that exist already. Locations are matched by uid, but medals by position alone, so
 * their order must stay the same from saving to restoring. Locations made while the game runs are
 * left out.
 */
using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

// Which locations and medals the company has found.
public partial class KrLocationManager : IKrSavedSection
{
    void IKrSavedSection.OnSave(KrProfileFile file)
    {
        List<KrLocation> known = [.. staticLocations.Values];
        file.LocationData.Add(known);
        file.CollectibleData.Add(GetCollectibleData());
    }

    void IKrSavedSection.OnRestore(KrProfileFile file)
    {
        RestoreLocations(file.LocationData.ReadFirst<List<KrLocation>>() ?? []);
        if (file.CollectibleData.Count > 0) RestoreCollectibles(file.CollectibleData.ReadFirst<List<bool>>());
    }

    public void RestoreLocations(List<KrLocation> locations)
    {
        // A uid that the map lacks is skipped, and a location that the save lacks keeps its state.
        foreach (KrLocation saved in locations)
            if (staticLocations.TryGetValue(saved.uid, out KrLocation? location)) location.Restore(saved);
    }

    /// <summary>Which medals are found, in the order of their places.</summary>
    public List<bool> GetCollectibleData() => [.. collectibles.Select(static medal => medal.discovered)];

    public void RestoreCollectibles(List<bool>? collectiblesDiscovered)
    {
        // All or nothing: 9 flags for 10 medals restore none of them.
        if (collectiblesDiscovered is not { Count: > 0 } || collectiblesDiscovered.Count != collectibles.Length)
        {
            Log.Warning("error restoring collectible data");
            return;
        }
        for (int i = 0; i < collectibles.Length; i++) collectibles[i].discovered = collectiblesDiscovered[i];
    }
}
