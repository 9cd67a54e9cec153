using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// Saved games in the cloud: one for each slot that the player wants to have there. One operation at a time, others are refused. A company
// is only written over what it has come from (CompanyHistory), or what the player has given up.
public static partial class KrGameServices
{
    public enum SyncState { Idle = 0, Authenticating = 1, Saving = 2, Loading = 3, Deleting = 4 }

    private const float FailureSeconds = 4, RefusalSeconds = 8;

    /// <summary>Whoever leaves the game waits no longer for a cloud that doesn't answer.</summary>
    private static readonly TimeSpan patienceOnLeaving = TimeSpan.FromSeconds(5);

    private static SyncState state;

    /// <summary>The cover of the next cloud save.</summary>
    private static Texture? lastScreenshot;

    /// <summary>Hands a company that is being packed to the cloud, and waits for it if need be.</summary>
    private static Action? sending;

    /// <summary>Last saves of companies in the cloud that the player knows to be in the way.</summary>
    private static readonly HashSet<string> toldStrangers = [];

    /// <summary>Were saved while the cloud was busy, and go there next.</summary>
    private static readonly List<KrProfileSlot> waitingSlots = [];

    /// <summary>Whether there are saved games is only known once they have been fetched.</summary>
    [Unused] public static bool HasCloudProfiles => false;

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
            if (error.Length > 0) Fail(error);
            else Platform.ReadSavegame(game, (problem, contents) =>
            {
                if (problem.Length > 0) Fail(problem);
                else Pack(slot, game, contents);
            });
        });

        void Fail(string error)
        {
            Log.Warning("[KrGameServices][SavedGames]: Open savegame failed with error: " + error);
            FailSave(slot, WhyFailed);
        }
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
        if (CompanyHistory.Read(slot) is { } company) GiveUp(slot, company); // it is about to be deleted here, too
        waitingSlots.Remove(slot);
        Delete(slot, everything: false);
    }

    /// <summary>Deletes the saved games of all slots, one after the other.</summary>
    [Unused]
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
            Delete(GetSlotForSavegameName(gamesToSync[0].Name), everything: true);
        });
    }

    private static void Delete(KrProfileSlot slot, bool everything)
    {
        if (!MayBegin(slot, "delete")) return;
        state = SyncState.Deleting;
        DeleteGivenUp(slot, everything, error => EndDeletion(slot, error));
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

    /// <param name="contents">What the cloud holds in the company's place.</param>
    private static void Pack(KrProfileSlot slot, CloudSavegame game, IReadOnlyList<byte[]> contents)
    {
        Func<byte[]> pack = TryRead(slot);
        Task<(CloudCompany Here, CloudCompany[] There)> packing =
            Task.Run(() => (new CloudCompany(pack()), contents.Select(static content => new CloudCompany(content)).ToArray()));
        Action send = null!;
        send = () =>
        {
            if (sending != send) return; // the program was about to end and did not wait for this frame
            sending = null;
            Send(slot, game, packing.Result.Here, packing.Result.There);
        };
        sending = send;
        packing.ContinueWith(_ => MainThread.Post(send), TaskScheduler.Default);
    }

    private static void Send(KrProfileSlot slot, CloudSavegame game, CloudCompany here, CloudCompany[] there)
    {
        CloudCompany[] strangers = Array.FindAll(there, company => !here.History.Includes(company.History));
        if (here.Package is null)
        {
            string fault = here.Content.Length == 0 ? "Savegame size is 0" : "Savegame is damaged";
            Log.Info($"[KrGameServices][SavedGames]: {fault} for game with filename: {game.Name}. Aborting cloud save.");
            FailSave(slot, WhyFailed);
        }
        else if (Array.Find(strangers, company => !IsGivenUp(slot, company.History)) is { } stranger) Refuse(slot, stranger);
        else if (there is [var only] && only.History.LastSave == here.History.LastSave) EndSend(slot, here);
        else Commit(slot, Label(game, here), here, setsAside: Array.Exists(there, company => IsGivenUp(slot, company.History)));
    }

    /// <summary>Tells when the company is sent, and how it stood when it was saved: whoever plays it has gone on since.</summary>
    private static CloudSavegame Label(CloudSavegame game, CloudCompany company) => game with
    {
        PlayedTime = TimeSpan.FromSeconds(company.Profile.Data.PlayerStats.overallTime),
        Description = Describe(company.Profile, DateTime.UtcNow),
        Saved = company.History.Saved,
    };

    private static void Commit(KrProfileSlot slot, CloudSavegame game, CloudCompany company, bool setsAside)
    {
        Log.Info("[KrGameServices][SavedGames]:: Saving game with description: " + game.Description);
        if (lastScreenshot is null) Log.Info("[KrGameServices][SavedGames]: Screenshot is null!");
        Platform.CommitSavegame(game, company.Content, lastScreenshot, setsAside, error =>
        {
            if (error.Length > 0) Log.Warning("[KrGameServices][SavedGames]: Cloud save failed. " + error);
            if (error == IKrGameServicesPlatform.HasChanged) waitingSlots.AddIfNotContained(slot); // looks again at what is there now
            else lastScreenshot = null;
            if (error.Length > 0) FailSave(slot, WhyFailed);
            else EndSend(slot, company);
        });
    }

    /// <summary>The cloud has the company and nothing else in its place.</summary>
    private static void EndSend(KrProfileSlot slot, CloudCompany company)
    {
        if (!IsGivenUp(slot, company.History)) ForgetGivenUp(slot); // otherwise it was deleted while it was on its way
        EndSave(slot, hasFailed: false);
    }

    /// <summary>The player has to choose: in the start menu, which asks by itself. Whoever plays is told once.</summary>
    private static void Refuse(KrProfileSlot slot, CloudCompany stranger)
    {
        Log.Info($"[KrGameServices][SavedGames]: The cloud holds another company in {slot}.");
        bool isTold = !toldStrangers.Add(stranger.History.LastSave);
        string why = stranger.Package is not null
            ? KrText.cloud_elsewhere.Translate(stranger.Describe())
            : stranger.WhyUnreadable(KrProfileManager.GetProfile(slot).companyName);
        if (!EndSave(slot, hasFailed: true)) return;
        if (!App.IsQuitting) ServiceRoutines.Start(AskWhichStays(isTold ? "" : why));
        else if (!isTold) TellFailedSave(why);
    }

    private static IEnumerator AskWhichStays(string why)
    {
        while (IsBetweenGames || state != SyncState.Idle) yield return null;
        if (!KrAdministration.GameStarted) SyncAllSavegames();
        else if (why.Length > 0) KrUIWindowController.ShowMessageWindow(why, RefusalSeconds);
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

    /// <param name="sent">In universal time.</param>
    private static string Describe(KrProfile profile, DateTime sent) =>
        $"{sent.ToLocalTime()} - {KrText.playerLevel.Translate()}: {profile.PlayerLevel}, "
        + $"{KrText.startScreen_accountBalance.Translate()}: {MoneyText.Plain(profile.PlayerMoney)}";

    /// <summary>False when the slot goes to the cloud once more: then nothing is to be told yet.</summary>
    private static bool EndSave(KrProfileSlot slot, bool hasFailed)
    {
        state = SyncState.Idle;
        KrEvents.CloudSaveInProgress.Fire(null, new(inProgress: false, hasFailed));
        bool comesAgain = waitingSlots.Contains(slot);
        SendWaiting();
        return !comesAgain;
    }

    /// <param name="why">For the player.</param>
    private static void FailSave(KrProfileSlot slot, string why)
    {
        if (EndSave(slot, hasFailed: true)) TellFailedSave(why);
    }

    private static string WhyFailed =>
        Platform.IsReachable ? KrText.message_cloudSyncErrorText.Translate() : Platform.WhyUnreachable;

    private static void TellFailedSave(string why)
    {
        // The game's own windows go with the game.
        if (App.IsQuitting) Desktop.Ask(KrText.message_cloudSyncHeader.Translate(), $"{why}\n{KrText.cloud_lastSaveHere.Translate()}");
        else ServiceRoutines.Start(TellInGame(why));
    }

    private static bool IsBetweenGames => KrAdministration.GameRestarting || KrAdministration.GameLoading;

    /// <summary>Whoever has just left the company is told in the start menu: on the way there all windows are forgotten.</summary>
    private static IEnumerator TellInGame(string why)
    {
        while (IsBetweenGames) yield return null;
        if (KrAdministration.GameStarted) KrUIWindowController.ShowMessageWindow(why, FailureSeconds);
        else KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader.Translate(), why, null);
    }

    /// <summary>Goes on with the next when all are to be deleted.</summary>
    private static void EndDeletion(KrProfileSlot slot, string error)
    {
        state = SyncState.Idle;
        gamesToSync.RemoveAll(game => game.Name == slot.ToString());
        if (error.Length > 0) Log.Warning("[KrGameServices]: Cannot delete savegame! " + error);
        if (isInitialSync && error.Length == 0 && gamesToSync.Count > 0)
        {
            Delete(GetSlotForSavegameName(gamesToSync[0].Name), everything: true);
            return;
        }
        EndSync(error.Length == 0);
    }
}
