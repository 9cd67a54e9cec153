using Kr.Persistence;

namespace Kr;

// A company that was deleted while the cloud could not be reached must not come back with the next sync.
public static partial class KrGameServices
{
    /// <summary>The preference that tells when a slot's company was deleted here but not yet in the cloud.</summary>
    private static string DeletionOf(KrProfileSlot slot) => $"CloudDeletion{slot}";

    /// <summary>Another computer may have founded a company in that slot since: such a one is newer, and stays.</summary>
    private static bool WasDeleted(KrProfileSlot slot, DateTime saved) =>
        KrPlayerPrefs.HasKey(DeletionOf(slot)) && saved <= UniversalTime.Parse(KrPlayerPrefs.GetString(DeletionOf(slot)));

    /// <summary>Makes up for a deletion, and goes on with the sync.</summary>
    private static void DeleteLeftover(int number, KrProfileSlot slot)
    {
        Log.Info($"[KrGameServices][SavedGames]: {slot} was deleted on this computer.");
        Platform.OpenSavegame(slot.ToString(), (error, game) =>
        {
            if (error.Length > 0) End(error);
            else Platform.DeleteSavegame(game, End);
        });

        void End(string error)
        {
            if (error.Length > 0) Log.Warning("[KrGameServices]: Cannot delete savegame! " + error);
            else KrPlayerPrefs.DeleteKey(DeletionOf(slot));
            if (number != syncNumber) return;
            state = SyncState.Idle;
            SyncNextSavegame();
        }
    }
}
