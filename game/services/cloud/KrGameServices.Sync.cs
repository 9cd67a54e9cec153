using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUILoadingScreenController;

namespace Kr;

// Fetches the saved games from the cloud and decides for each slot which company stays: never one that is damaged or older.
public static partial class KrGameServices
{
    private const float SyncPatience = 60;
    private const float MessageSeconds = 2;

    /// <summary>How the bar of the loading screen moves while nobody knows how long it takes.</summary>
    private const float BarStep = 0.1f, BarRest = 0.7f;

    private static readonly List<CloudSavegame> gamesToSync = [];

    /// <summary>Companies of the cloud that don't simply replace the one in their slot: the player decides.</summary>
    private static readonly List<Choice> undecided = [];

    /// <param name="Question">Names both companies.</param>
    /// <param name="IsSameCompany">Both have gone on from one that they had in common, and the other becomes a backup.</param>
    private readonly record struct Choice(KrProfileSlot Slot, byte[] Company, DateTime Saved, string Question, bool IsSameCompany);

    private static bool isInitialSync;
    private static double syncTimeout;

    /// <summary>Answers to an earlier number come too late.</summary>
    private static int syncNumber;

    /// <summary>Fetches all saved games and merges them into the slots. Not while a game runs.</summary>
    public static void SyncAllSavegames()
    {
        if (KrAdministration.ClosedBeta || KrAdministration.GameStarted || isInitialSync || state != SyncState.Idle) return;
        if (KrProfileManager.HasCloudSyncProfiles && !Platform.IsReachable)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader.Translate(), Platform.WhyUnreachable, null);
            TellSynced(false);
            return;
        }
        syncTimeout = Clock.UnscaledNow + SyncPatience;
        KrEvents.CloudSyncAllActive.Fire(null, new(inProgress: true));
        gamesToSync.Clear();
        Platform.FetchSavegames(OnFetched);
    }

    /// <summary>Fetches the saved game of one slot.</summary>
    public static void LoadCloudProfile(KrProfileSlot slot)
    {
        if (KrAdministration.ClosedBeta || !MayBegin(slot, "load")) return;
        if (!Authenticated)
        {
            ForgetSync();
            return;
        }
        state = SyncState.Loading;
        int number = syncNumber;
        Platform.OpenSavegame(slot.ToString(), (error, game) =>
        {
            if (number != syncNumber) return;
            gamesToSync.RemoveAll(waiting => waiting.Name == game.Name);
            if (error.Length == 0) Platform.ReadSavegame(game, (problem, company) => OnRead(number, slot, game, problem, company));
            else
            {
                Log.Warning("[KrGameServices][SavedGames]: Open savegame failed with error: " + error);
                state = SyncState.Idle;
                if (!isInitialSync) return;
                Log.Info($"[KrGameServices]:Removing game {game.Name}from sync list. Remaining games: {gamesToSync.Count}");
                SyncNextSavegame();
            }
        });
    }

    /// <summary>Goes on with the next saved game, or ends.</summary>
    public static void SyncNextSavegame()
    {
        if (isInitialSync && gamesToSync.Count > 0) LoadCloudProfile(GetSlotForSavegameName(gamesToSync[0].Name));
        else EndSync(true);
    }

    /// <summary>What the loading screen does meanwhile.</summary>
    public static IEnumerator WaitForSync()
    {
        UpdateFeedback(KrText.message_syncProfileStatus.Translate());
        for (float progress = 0; isInitialSync && Clock.UnscaledNow < syncTimeout;)
        {
            if (progress < BarRest)
            {
                UpdateLoadingBar(progress);
                progress += BarStep;
            }
            yield return null;
        }
        if (isInitialSync)
        {
            Log.Warning("[KrGameServices][iCloud]: Sync Timeout! Cloud sync did not finish successfully!");
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader, KrText.message_cloudSyncErrorText, null);
            EndSync(false);
        }
        UpdateLoadingBar(1);
        yield return null;
    }

    private static void OnFetched(string error, IReadOnlyList<CloudSavegame> games)
    {
        if (error.Length > 0) Log.Warning("[KrGameServices][SavedGames]: Fetch Savegames failed with error : " + error);
        else Log.Info($"[KrGameServices][SavedGames]: Fetched {games.Count} cloud savegames");
        if (KrProfileManager.ActiveSlot != KrProfileSlot.Undefined) EndFetching(); // too late: the player has chosen a company
        else if (error.Length > 0 || games.Count == 0)
        {
            string message = error.Length > 0 ? WhyFailed : KrText.message_noCloudProfilesText.Translate();
            KrUIWindowController.ShowMessageWindow(message, MessageSeconds);
            EndFetching();
        }
        else if (!KrProfileManager.AllProfilesNew) Merge(games);
        else
            KrUIWindowController.ShowConfirmWindow(KrText.message_syncProfilesHeader, KrText.message_syncProfilesText, () => Merge(games),
                EndFetching, KrText.message_syncButton.Translate(), KrText.cancel.Translate());
    }

    private static void EndFetching() => KrEvents.CloudSyncAllActive.Fire(null, new(inProgress: false));

    private static void Merge(IReadOnlyList<CloudSavegame> games)
    {
        gamesToSync.AddRange(games);
        foreach (CloudSavegame game in games)
        {
            if (GetSlotForSavegameName(game.Name) != KrProfileSlot.Undefined) continue;
            gamesToSync.Remove(game);
            Log.Info($"[KrGameServices][SavedGames]:Removing game with invalid name{game.Name}from sync list. "
                + $"Remaining games: {gamesToSync.Count}");
        }
        isInitialSync = true;
        syncTimeout = Clock.UnscaledNow + SyncPatience; // the player may have thought about it for long
        const ScreenType Look = ScreenType.Feedback | ScreenType.Loadingbar | ScreenType.Black;
        OpenLoadingScreen(WaitForSync(), AskAboutUndecided, failedCallback: null, waitForTileLoading: false, Look, instantBlack: false);
        SyncNextSavegame();
    }

    private static void OnRead(int number, KrProfileSlot slot, CloudSavegame game, string error, byte[] company)
    {
        if (number != syncNumber) return;
        if (KrAdministration.GameStarted)
        {
            Log.Info("[KrGameServices][SavedGames]: Game already started! Aborting cloud sync.");
            ForgetSync();
            return;
        }
        if (error.Length > 0)
        {
            Log.Warning("[KrGameServices][SavedGames]: Failed to read savegame data with Error: " + error);
            EndSync(false);
            return;
        }
        DateTime saved = SavedAt(game, company);
        if (WasDeleted(slot, saved))
        {
            DeleteLeftover(number, slot);
            return;
        }
        try { Decide(slot, game, company, saved); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("[KrGameServices][SavedGames]: Cannot create profile from cloud data. " + e.Message);
        }
        state = SyncState.Idle;
        SyncNextSavegame();
    }

    private static void Decide(KrProfileSlot slot, CloudSavegame game, byte[] company, DateTime saved)
    {
        KrProfile local = KrProfileManager.GetProfile(slot);
        if (company.Length == 0) Log.Warning("[KrGameServices][SavedGames]: Savegame data is 0, cannot read savegame");
        else if (CompanyPackage.Open(company) is null)
        {
            Log.Warning($"[KrGameServices][SavedGames]: The savegame of {slot} is damaged.");
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader, KrText.profiles_damaged, null);
        }
        else if (local.IsOutOfReach) Log.Warning($"[KrGameServices][SavedGames]: {slot} can't be read now and stays as it is.");
        else if (local.newProfile) Take(slot, company, saved);
        else if (!local.useCloudSync)
            undecided.Add(new(slot, company, saved, KrText.cloud_replaceText.Translate(local.companyName), IsSameCompany: false));
        else Merge(slot, local, game, company, saved);
    }

    private static void Merge(KrProfileSlot slot, KrProfile local, CloudSavegame game, byte[] company, DateTime saved)
    {
        Newer newer = Compare(slot, company, saved);
        Log.Info($"[KrGameServices][SavedGames]: {slot} is newer: {newer}.");
        if (newer == Newer.InCloud) Take(slot, company, saved);
        else if (newer != Newer.Both) NoteMeeting(slot, company, saved);
        else
        {
            DateTime savedHere = SavedAt(slot, KrSerializableObjectManager.GetDateFromProfile(slot));
            string question = KrText.cloud_bothText.Translate(local.companyName, Describe(local, savedHere), game.Description);
            undecided.Add(new(slot, company, saved, question, IsSameCompany: true));
        }
    }

    private static void AskAboutUndecided()
    {
        foreach (Choice choice in undecided)
            KrUIWindowController.ShowConfirmWindow(KrText.cloud_replaceHeader.Translate(), choice.Question, () => Choose(choice, Take),
                choice.IsSameCompany ? () => Choose(choice, Keep) : null, KrText.cloud_replace.Translate(), KrText.cloud_keep.Translate());
        undecided.Clear();
    }

    private static void Choose(Choice choice, Func<KrProfileSlot, byte[], DateTime, bool> follow)
    {
        if (KrAdministration.GameStarted) return;
        bool isDone = false;
        try { isDone = follow(choice.Slot, choice.Company, choice.Saved); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, choice.Slot);
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader, KrText.message_cloudSyncErrorText, null);
        }
        EndSync(isDone);
    }

    /// <summary>However a sync ends, the slots are what lies on the disk.</summary>
    private static void EndSync(bool success)
    {
        ForgetSync();
        // What is chosen is loaded already, and would lose what was changed since.
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) KrProfileManager.LoadProfileData();
        TellSynced(success);
    }

    private static void ForgetSync()
    {
        syncNumber++;
        isInitialSync = false;
        gamesToSync.Clear();
        state = SyncState.Idle;
        SendWaiting();
    }

    private static void TellSynced(bool success) => KrEvents.CloudSyncFinished.Fire(KrAdministration.Instance, new(success));
}
