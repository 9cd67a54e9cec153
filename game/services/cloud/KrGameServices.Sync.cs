using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUILoadingScreenController;

namespace Kr;

// Fetches the saved games from the cloud. One that has gone on from the company in its slot takes its place; where neither has come from
// the other, the player chooses.
public static partial class KrGameServices
{
    private const float SyncPatience = 60;
    private const float MessageSeconds = 2, RenewedSeconds = 5;

    /// <summary>How the bar of the loading screen moves while nobody knows how long it takes.</summary>
    private const float BarStep = 0.1f, BarRest = 0.7f;

    private static readonly List<CloudSavegame> gamesToSync = [];

    /// <summary>Companies that have given way to a later state of theirs, by name.</summary>
    private static readonly List<string> renewed = [];

    private static bool isInitialSync;
    private static double syncTimeout;

    /// <summary>Answers to an earlier number come too late.</summary>
    private static int syncNumber, fetchNumber;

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
        int number = ++fetchNumber;
        Platform.FetchSavegames((error, games) =>
        {
            if (number == fetchNumber) OnFetched(error, games);
        });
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
            if (error.Length == 0) Platform.ReadSavegame(game, (problem, contents) => OnRead(number, slot, problem, contents));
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
        OpenLoadingScreen(WaitForSync(), TellResult, failedCallback: null, waitForTileLoading: false, Look, instantBlack: false);
        SyncNextSavegame();
    }

    /// <param name="contents">Several where computers have written the saved game apart.</param>
    private static void OnRead(int number, KrProfileSlot slot, string error, IReadOnlyList<byte[]> contents)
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
        try
        {
            foreach (byte[] content in contents) Decide(slot, new CloudCompany(content));
            if (KrProfileManager.GetProfile(slot).newProfile && contents.Count > 0)
            {
                DeleteLeftover(number, slot);
                return;
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("[KrGameServices][SavedGames]: Cannot create profile from cloud data. " + e.Message);
        }
        state = SyncState.Idle;
        SyncNextSavegame();
    }

    private static void Decide(KrProfileSlot slot, CloudCompany there)
    {
        KrProfile local = KrProfileManager.GetProfile(slot);
        CompanyHistory? here = CompanyHistory.Read(slot);
        if (local.IsOutOfReach || slot == KrProfileManager.ActiveSlot)
            Log.Warning($"[KrGameServices][SavedGames]: {slot} is in use and stays as it is.");
        else if (IsGivenUp(slot, there.History)) Log.Info($"[KrGameServices][SavedGames]: The player has given up what is in {slot}.");
        else if (there.IsOfLaterGame) TellOfLaterGame(slot, there);
        else if (local.newProfile || here is null) Fetch(slot, there);
        else if (here.Includes(there.History)) Log.Info($"[KrGameServices][SavedGames]: {slot} has nothing new.");
        else if (there.Package is not null && local.useCloudSync && there.History.Includes(here)) Fetch(slot, there);
        else if (there.Package is not null || local.useCloudSync) undecided.Add(new(slot, there));
    }

    /// <summary>There is nothing to choose: the company stays in the cloud for the later game, and what is here stays here.</summary>
    private static void TellOfLaterGame(KrProfileSlot slot, CloudCompany there)
    {
        Log.Warning($"[KrGameServices][SavedGames]: A later version of the game has written the savegame of {slot}.");
        KrProfile local = KrProfileManager.GetProfile(slot);
        if (!local.newProfile) toldStrangers.Add(there.History.LastSave); // who founds one in its place is told once more
        if (local.newProfile || local.useCloudSync)
            KrUIWindowController.ShowConfirmWindow(KrText.startScreen_laterGame.Translate(),
                local.newProfile ? KrText.startScreen_laterGameText.Translate() : there.WhyUnreadable(local.Names), null);
    }

    /// <summary>Whoever has just wanted to carry a company on is back in the start menu, and learns why.</summary>
    private static void TellResult()
    {
        if (renewed.Count > 0)
            KrUIWindowController.ShowMessageWindow(KrText.cloud_renewed.Translate(Written.List(renewed)), RenewedSeconds);
        renewed.Clear();
        AskAboutUndecided();
    }

    private static void Fetch(KrProfileSlot slot, CloudCompany there)
    {
        bool isRenewed = !KrProfileManager.GetProfile(slot).newProfile;
        if (there.Package is not null) Log.Info($"[KrGameServices][SavedGames]: Choosing the cloud's company for {slot}.");
        else
        {
            Log.Warning($"[KrGameServices][SavedGames]: The savegame of {slot} is damaged.");
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader, KrText.profiles_damaged, null);
        }
        if (!KrSerializableObjectManager.CreateProfileFromBytes(there.Content, slot)) return;
        ReloadSlots();
        if (isRenewed) renewed.Add(there.Profile.Names);
    }

    /// <summary>Makes up for the deletion of a company while the cloud was out of reach, and goes on with the sync.</summary>
    private static void DeleteLeftover(int number, KrProfileSlot slot) => DeleteGivenUp(slot, everything: false, error =>
    {
        if (error.Length > 0) Log.Warning("[KrGameServices]: Cannot delete savegame! " + error);
        if (number != syncNumber) return;
        state = SyncState.Idle;
        SyncNextSavegame();
    });

    /// <summary>However a sync ends, the slots are what lies on the disk.</summary>
    private static void EndSync(bool success)
    {
        ForgetSync();
        ReloadSlots();
        TellSynced(success);
    }

    /// <summary>What is chosen is loaded already, and would lose what was changed since.</summary>
    private static void ReloadSlots()
    {
        if (!KrProfileManager.IsAnyActive) KrProfileManager.LoadProfileData();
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
