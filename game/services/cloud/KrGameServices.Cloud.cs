using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// Saved games in the cloud: one for each slot that the player wants to have there. One operation at a time, others are refused.
public static partial class KrGameServices
{
    public enum SyncState { Idle = 0, Authenticating = 1, Saving = 2, Loading = 3, Deleting = 4 }

    private const float FailureSeconds = 4;

    /// <summary>Whoever leaves the game waits no longer for a cloud that doesn't answer.</summary>
    private static readonly TimeSpan patienceOnLeaving = TimeSpan.FromSeconds(5);

    private static SyncState state;

    /// <summary>The cover of the next cloud save.</summary>
    private static Texture? lastScreenshot;

    /// <summary>Hands a company that is being packed to the cloud, and waits for it if need be.</summary>
    private static Action? sending;

    /// <summary>Were saved while the cloud was busy, and go there next.</summary>
    private static readonly List<KrProfileSlot> waitingSlots = [];

    /// <summary>Whether there are saved games is only known once they have been fetched.</summary>
    public static bool HasCloudProfiles => false;

    /// <summary>There is a picture only at the end of a frame.</summary>
    public static void SaveScreenshot()
    {
        if (Authenticated) lastScreenshot = Display.Capture();
    }

    /// <summary>Undefined for a name that belongs to no slot.</summary>
    public static KrProfileSlot GetSlotForSavegameName(string name) => name switch
    {
        nameof(KrProfileSlot.Slot01) => KrProfileSlot.Slot01,
        nameof(KrProfileSlot.Slot02) => KrProfileSlot.Slot02,
        nameof(KrProfileSlot.Slot03) => KrProfileSlot.Slot03,
        _ => KrProfileSlot.Undefined,
    };

    /// <summary>Uploads the company as it was last saved, as soon as the cloud has time for it.</summary>
    public static void SaveCloudProfile(KrProfileSlot slot)
    {
        if (KrAdministration.ClosedBeta) return;
        if (!MayBegin(slot, "save"))
        {
            if (slot != KrProfileSlot.Undefined) waitingSlots.AddIfNotContained(slot);
            return;
        }
        if (!Authenticated) return;
        state = SyncState.Saving;
        KrEvents.CloudSaveInProgress.Fire(null, new(inProgress: true, error: false));
        Platform.OpenSavegame(slot.ToString(), (error, game) =>
        {
            if (error.Length > 0)
            {
                Log.Warning("[KrGameServices][SavedGames]: Open savegame failed with error: " + error);
                EndSave(slot, WhyFailed);
            }
            else if (IsUnknown(slot, game)) EndSave(slot, KrText.cloud_elsewhere.Translate());
            else Commit(slot, game);
        });
    }

    private static void SendWaiting()
    {
        if (waitingSlots.Count == 0) return;
        KrProfileSlot slot = waitingSlots[0];
        waitingSlots.RemoveAt(0);
        SaveCloudProfile(slot);
    }

    /// <summary>Deletes a slot's saved game. The answer is the event CloudSyncFinished.</summary>
    public static void DeleteCloudProfile(KrProfileSlot slot)
    {
        if (KrAdministration.ClosedBeta || slot == KrProfileSlot.Undefined) return;
        KrPlayerPrefs.SetString(DeletionOf(slot), UniversalTime.Write(DateTime.UtcNow));
        KrPlayerPrefs.Save();
        waitingSlots.Remove(slot);
        if (!MayBegin(slot, "delete")) return;
        state = SyncState.Deleting;
        Platform.OpenSavegame(slot.ToString(), (error, game) =>
        {
            if (error.Length > 0) EndDeletion(slot, error);
            else Platform.DeleteSavegame(game, problem => EndDeletion(slot, problem));
        });
    }

    /// <summary>Deletes the saved games of all slots, one after the other.</summary>
    public static void DeleteAllCloudSavegames()
    {
        if (KrAdministration.ClosedBeta) return;
        Platform.FetchSavegames(static (_, games) =>
        {
            if (state != SyncState.Idle) return; // it would be refused, and no sync could begin any more
            gamesToSync.Clear();
            gamesToSync.AddRange(games.Where(static game => GetSlotForSavegameName(game.Name) != KrProfileSlot.Undefined));
            if (gamesToSync.Count == 0) return;
            isInitialSync = true;
            DeleteCloudProfile(GetSlotForSavegameName(gamesToSync[0].Name));
        });
    }

    /// <summary>The program ends: what has been saved still reaches the cloud.</summary>
    internal static void Finish()
    {
        double end = Clock.RealNow + patienceOnLeaving.TotalSeconds;
        while (true)
        {
            Platform.Finish(TimeSpan.FromSeconds(Math.Max(0, end - Clock.RealNow)));
            if (sending is null) return;
            sending();
        }
    }

    private static bool MayBegin(KrProfileSlot slot, string operation)
    {
        if (slot == KrProfileSlot.Undefined) Log.Info($"[KrGameServices][SavedGames]: Invalid profile slot! Cannot {operation} profile");
        else if (state != SyncState.Idle)
            Log.Info("[KrGameServices][SavedGames]: KrGameServices is still busy, cannot start operation. Current State: " + state);
        return slot != KrProfileSlot.Undefined && state == SyncState.Idle;
    }

    private static void Commit(KrProfileSlot slot, CloudSavegame game)
    {
        KrProfile profile = KrProfileManager.GetProfile(slot);
        game = game with
        {
            PlayedTime = TimeSpan.FromSeconds(profile.Data.PlayerStats.overallTime),
            Description = Describe(profile, DateTime.UtcNow),
        };
        Task<byte[]> packing = Task.Run(TryRead(slot));
        Action send = null!;
        send = () =>
        {
            if (sending != send) return; // the program was about to end and did not wait for this frame
            sending = null;
            DateTime saved = SavedAt(slot, KrSerializableObjectManager.GetDateFromProfileBytes(packing.Result));
            Commit(slot, game with { Saved = saved }, packing.Result);
        };
        sending = send;
        packing.ContinueWith(_ => MainThread.Post(send), TaskScheduler.Default);
    }

    private static void Commit(KrProfileSlot slot, CloudSavegame game, byte[] company)
    {
        if (company.Length == 0)
        {
            Log.Info($"[KrGameServices][SavedGames]: Savegame size is 0 for game with filename: {game.Name}. Aborting cloud save.");
            EndSave(slot, WhyFailed);
            return;
        }
        Log.Info("[KrGameServices][SavedGames]:: Saving game with description: " + game.Description);
        if (lastScreenshot is null) Log.Info("[KrGameServices][SavedGames]: Screenshot is null!");
        Platform.CommitSavegame(game, company, lastScreenshot, error =>
        {
            if (error.Length > 0) Log.Warning("[KrGameServices][SavedGames]: Cloud save failed. " + error);
            else NoteMeeting(slot, company, game.Saved);
            lastScreenshot = null;
            EndSave(slot, error.Length > 0 ? WhyFailed : "");
        });
    }

    /// <summary>The result packs the company. It gives nothing when there is none, or its files are locked now.</summary>
    private static Func<byte[]> TryRead(KrProfileSlot slot)
    {
        try { return CompanyPackage.Read(slot); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, slot);
            return static () => [];
        }
    }

    /// <param name="saved">In universal time.</param>
    private static string Describe(KrProfile profile, DateTime saved) =>
        $"{saved.ToLocalTime()} - {KrText.playerLevel.Translate()}: {profile.PlayerLevel}, "
        + $"{KrText.startScreen_accountBalance.Translate()}: {MoneyText.Plain(profile.PlayerMoney)}";

    /// <param name="fault">Why the company didn't get there, for the player; empty when it did.</param>
    private static void EndSave(KrProfileSlot slot, string fault)
    {
        state = SyncState.Idle;
        KrEvents.CloudSaveInProgress.Fire(null, new(inProgress: false, fault.Length > 0));
        bool comesAgain = waitingSlots.Contains(slot);
        SendWaiting();
        if (fault.Length > 0 && !comesAgain) TellFailedSave(fault);
    }

    private static string WhyFailed =>
        Platform.IsReachable ? KrText.message_cloudSyncErrorText.Translate() : Platform.WhyUnreachable;

    private static void TellFailedSave(string why)
    {
        // The game's own windows go with the game.
        if (App.IsQuitting) Desktop.Ask(KrText.message_cloudSyncHeader.Translate(), $"{why}\n{KrText.cloud_lastSaveHere.Translate()}");
        else ServiceRoutines.Start(TellInGame(why));
    }

    /// <summary>Whoever has just left the company is told in the start menu: on the way there all windows are forgotten.</summary>
    private static IEnumerator TellInGame(string why)
    {
        while (KrAdministration.GameRestarting || KrAdministration.GameLoading) yield return null;
        if (KrAdministration.GameStarted) KrUIWindowController.ShowMessageWindow(why, FailureSeconds);
        else KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader.Translate(), why, null);
    }

    /// <summary>Goes on with the next when all are to be deleted.</summary>
    private static void EndDeletion(KrProfileSlot slot, string error)
    {
        state = SyncState.Idle;
        gamesToSync.RemoveAll(game => game.Name == slot.ToString());
        if (error.Length > 0) Log.Warning("[KrGameServices]: Cannot delete savegame! " + error);
        else KrPlayerPrefs.DeleteKey(DeletionOf(slot));
        if (isInitialSync && error.Length == 0 && gamesToSync.Count > 0)
        {
            DeleteCloudProfile(GetSlotForSavegameName(gamesToSync[0].Name));
            return;
        }
        EndSync(error.Length == 0);
    }
}
