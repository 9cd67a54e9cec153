using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Chooses the missions on offer: by what the player can do and has done, and by chance.</summary>
public static partial class KrMissionGenerator
{
    private const int ContractsMessage = -613, SpecialMessage = -614, TutorialMessage = -615;

    private static float nextGenerationIn = 600;
    private static readonly float generationTimeStep = 600;

    /// <summary>Offers came while a menu or the results of a mission were open. Whoever comes out of them is told then.</summary>
    private static bool hasNews;

    /// <summary>A mission was finished, and the player hasn't been told yet how it goes on.</summary>
    private static bool isMissionOver;

    /// <summary>Seconds until new missions are offered.</summary>
    public static float NextGenerationIn { get => nextGenerationIn; set => nextGenerationIn = value; }

    public static string NextGenerationFormated => Written.TimeLeft((int)MathF.Round(nextGenerationIn));

    private static KrMissionManager Manager => KrMissionManager.Instance;

    private static KrProfile Player => KrProfileManager.ActiveProfile;

    /// <summary>Each frame. Offers that were made for another reason don't change the hour of the next.</summary>
    public static void UpdateGenerator()
    {
        if (hasNews && KrAdministration.GameRunning) Announce(Manager.missionMetaData);
        if (nextGenerationIn > 0)
        {
            if (!KrUIManager.ActiveMenu) nextGenerationIn -= Clock.UnscaledDelta; // time stands still in menus
            return;
        }
        GenerateMissions();
        nextGenerationIn = generationTimeStep;
    }

    public static GeneratorSettings? GetGeneratorSettings()
    {
        List<GeneratorSettings> all = Manager.generatorSettings;
        int later = all.FindIndex(static settings => settings.evoStage > Player.PlayerUnlockedEVOStage);
        return all.Count == 0 ? null : all[later < 0 ? ^1 : Math.Max(0, later - 1)];
    }

    /// <summary>A company doesn't wait for what is left of the last one's time.</summary>
    internal static void BeginWaiting()
    {
        nextGenerationIn = generationTimeStep;
        isMissionOver = false;
        beginnings.Clear();
        goal = null;
    }

    /// <summary>Makes all offers anew. A company without a level has none yet.</summary>
    public static void GenerateMissions()
    {
        hasNews = false;
        if (Manager)
        {
            Manager.currentSettings = GetGeneratorSettings();
            Manager.missionMetaData = Player.PlayerLevel == 0 ? [] : MakeOffers();
        }
        if (Manager && Player.PlayerLevel == 0) return;
        KrEvents.MissionsGenerated.Fire(null, new());
        if (!Manager) return;
        if (Manager.lastPlayedMission.Length > 0) NoteBeginning(Manager.lastPlayedMission);
        isMissionOver |= Manager.lastPlayedMission.Length > 0;
        Announce(Manager.missionMetaData);
        Manager.lastPlayedMission = "";
    }

    private static List<KrMissionMetaData> MakeOffers()
    {
        var offers = new List<KrMissionMetaData>();
        List<string> finished = Player.GetFinishedMissions();
        List<KrMissionMetaData> playable = FindPlayable(finished, checkPlayedMissions: true);
        List<KrMissionMetaData> tutorials = playable.FindAll(IsTutorialForPlayer);
        List<KrMissionMetaData> others =
            playable.FindAll(static mission => mission.missionType != KrMissionType.Tutorial && !IsDoneForGood(mission));
        List<KrMissionMetaData> specials =
            others.FindAll(static mission => mission.missionType == KrMissionType.Special && CanPayFor(mission));
        List<KrMissionMetaData> all =
            others.FindAll(static mission => mission.missionType != KrMissionType.Special && !IsPlayed(mission) && !WasJustPlayed(mission));
        List<KrMissionMetaData> contracts = all.FindAll(CanPayFor);
        offers.AddRange(contracts.FindAll(static mission => mission.stayInGeneratedList));
        DrawContracts(offers, contracts, finished);
        AddWish(offers, all, finished);
        ForgetWhatWent(offers);

        Log.Info($"[MissionGenerator]: Generated Missions | Inputs: {{PlayerLevel: {Player.PlayerLevel}, Money: {Player.PlayerMoney}, "
            + $"Unlocked EVO: {Player.PlayerUnlockedEVOStage}}}\n"
            + $"Generated Result: {{ Missions: {offers.Count}, Tutorials: {tutorials.Count}}}");
        offers.AddRange(specials);
        offers.AddRange(tutorials.Order(new TutorialComparer()));
        return offers;
    }

    /// <summary>A contract that comes back is new again. One that stays isn't.</summary>
    private static void ForgetWhatWent(List<KrMissionMetaData> contracts)
    {
        foreach (KrMissionMetaData mission in Manager.allMissionMetaDatas)
            if (IsContract(mission) && !contracts.Contains(mission)) Player.Data.PlayerStats.RemoveSeenMission(mission.missionID);
    }

    private static bool IsContract(KrMissionMetaData mission) =>
        mission.missionType is not (KrMissionType.Special or KrMissionType.Tutorial);

    private static void DrawContracts(List<KrMissionMetaData> offers, List<KrMissionMetaData> contracts, List<string> finished)
    {
        if (Manager.currentSettings is not { } settings) return; // a world without contracts
        foreach (KrEVOStage stage in contracts.SelectMany(static mission => mission.evoStages).Distinct())
            if (stage is < KrEVOStage.EVO1 or > KrEVOStage.EVO3)
                Log.Error($"[MissionGenerator]: Evostage {stage} is not supported.");
        if (contracts.Count == 0)
        {
            LogShortage("No metadatas left.", settings, offers, settings.MissionCount);
            return;
        }
        int lastStage = Math.Max(1, (int)Player.PlayerUnlockedEVOStage);
        var stageOfRefurbishment = (KrEVOStage)Random.Shared.Next(1, lastStage + 1);
        var stageOfRoadOrLand = (KrEVOStage)Random.Shared.Next(1, lastStage + 1);
        int refurbishments = 0, roadsAndLand = 0;
        for (KrEVOStage stage = KrEVOStage.EVO1; stage <= KrEVOStage.EVO3; stage++)
        {
            List<KrMissionMetaData> candidates =
                contracts.FindAll(mission => mission.evoStages.Count == 0 || mission.evoStages.Contains(stage));
            GenerateMissionsForEvoStage(offers, candidates, settings, stage, finished, ref refurbishments, ref roadsAndLand,
                stageOfRefurbishment == stage, stageOfRoadOrLand == stage);
        }
    }

    private static void LogShortage(string what, GeneratorSettings settings, List<KrMissionMetaData> offers, int wanted) =>
        Log.Info(
            $"[MissionGenerator]: {what}\nEvoStage: {settings.evoStage}\nMetadatas in list: {offers.Count}\n"
            + $"Selected MetaDatas: {offers.Count}\n"
                + $"Needed metadatas as defined in settings: {wanted}");

    /// <summary>
    /// Tells the player what is new, unless there is a mission to think of. After a mission that brought nothing new, he is told where the
    /// others are.
    /// </summary>
    private static void Announce(List<KrMissionMetaData> offers)
    {
        bool isBusy = KrMissionManager.CurrentMission || Manager.IsNextWaiting; // one that ends tells when it is known what follows
        hasNews = !isBusy && !KrAdministration.GameRunning && !KrAdministration.MapActive;
        if (isBusy) isMissionOver = false;
        if (isBusy || hasNews) return;
        if (isMissionOver && MissionFacts.CountNew() == 0) KrUIHUDController.TellWayToMissions();
        isMissionOver = false;
        if (HasUnseen(IsContract)) KrUIWindowController.ShowMessageWindow(KrText.reminderNewContractsAvailable, 2, ContractsMessage);
        if (HasUnseen(static offer => offer.missionType == KrMissionType.Special))
            KrUIWindowController.ShowMessageWindow(KrText.reminderNewSpecialMissionAvailable, 3, SpecialMessage);
        if (HasUnseen(static offer => offer.missionType == KrMissionType.Tutorial))
            KrUIWindowController.ShowMessageWindow(KrText.reminderNewTutorialMissionAvailable, 2, TutorialMessage);

        bool HasUnseen(Predicate<KrMissionMetaData> isMeant) =>
            offers.Exists(offer => isMeant(offer) && !Player.Data.PlayerStats.MissionIsSeen(offer.missionID));
    }

    /// <summary>Offers tutorials for the machines that the player has now.</summary>
    public static void UpdateAvailableTutorials()
    {
        if (!Manager || Player.PlayerLevel < 1) return;
        int before = Manager.missionMetaData.RemoveAll(static offer => offer.missionType == KrMissionType.Tutorial);
        List<KrMissionMetaData> tutorials = FindPlayable(Player.GetFinishedMissions(), checkPlayedMissions: false)
            .FindAll(IsTutorialForPlayer);
        Manager.missionMetaData.AddRange(tutorials.Order(new TutorialComparer()));
        if (tutorials.Count > before && KrAdministration.GameRunning) // in a menu, the missions' badge tells it
            KrUIWindowController.ShowMessageWindow(KrText.reminderNewTutorialMissionAvailable, 2, TutorialMessage);
        if (tutorials.Count != before) Log.Info($"Updated Available Tutorials: Previous: {before} | Now: {tutorials.Count}");
    }
}
