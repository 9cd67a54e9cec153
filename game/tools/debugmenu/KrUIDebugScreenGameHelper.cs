/*
 * Lays out a sheet of buttons that change the company's state at once through the active profile
 * and the managers. InitScreen builds the buttons a single time, while FillScreen only decides
 * which building buttons can be pressed. The handlers look up the profile and managers when
 * clicked, so they act on whichever profile is active then. Stage buttons share AddStages, which
 * passes the chosen stage, or None, to the action.
 */
using Kr.Core;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Sound;

namespace Kr.UI;

/// <summary>Gives the company whatever a test needs: money, experience, places, machines, stages, offers.</summary>
public sealed class KrUIDebugScreenGameHelper : KrUIDebugScreen
{
    /// <summary>
    /// The two money buttons spell this amount out in their labels, so a new value needs new
    /// labels, too.
    /// </summary>
    private const int MoneyStep = 250_000;
    /// <summary>
    /// In seconds, like the long cycle: 600 is the ten minutes of its label.
    /// </summary>
    private const int ShortCycle = 30;
    private const int LongCycle = 600;

    private static readonly KrEVOStage[] stages = [KrEVOStage.EVO1, KrEVOStage.EVO2, KrEVOStage.EVO3];

    public KrUIScrollRect scrollView = null!;
    public readonly List<KrUIButton> buttonsWorkshop = [], buttonsGasStation = [];

    private static KrProfile Profile => KrProfileManager.ActiveProfile;

    public override void InitScreen()
    {
        // Sections and buttons appear in the order of the calls, so a new button belongs right
        // after the section it should stand under.
        var sheet = new DebugSheet(Kit.On(Object), PagePlace);
        scrollView = sheet.View;
        sheet.Section("Money and months");
        NavigationStartElement = sheet.Button("- 250.000", static () => Profile.AdjustPlayerMoney(-MoneyStep));
        sheet.Button("+ 250.000", static () =>
        {
            KrSoundManager.PlayUISound(KrUISoundId.CASH_IN);
            Profile.AdjustPlayerMoney(MoneyStep);
        });
        sheet.Button("End this month", static () => KrEconomyManager.Instance.DebugEndCycle());
        sheet.Button("Months of 30 s", static () => KrEconomyManager.Instance.DebugCycleTime(ShortCycle));
        sheet.Button("Months of 10 min", static () => KrEconomyManager.Instance.DebugCycleTime(LongCycle));
        sheet.Section("Experience");
        foreach (int amount in (int[])[1000, 5000, 100_000])
            sheet.Button($"+ {amount}", () => Profile.AdjustPlayerExperience(amount));
        AddStages(sheet, "Discover locations", "All locations", DiscoverLocations);
        AddStages(sheet, "Own machines", "All machines", static stage => KrMachineManager.Instance.BuyAllMachinesDebug(stage));
        AddStages(sheet, "Unlock stage", "None", UnlockStage);
        sheet.Section("Homebase");
        foreach (KrEVOStage stage in stages)
            buttonsWorkshop.Add(sheet.Button($"Workshop {stage}", () => Profile.Data.BuildWorkshop(stage, true)));
        sheet.Section("Gas stations");
        foreach (KrEVOStage stage in stages)
            buttonsGasStation.Add(sheet.Button($"Gas station {stage}", () => Profile.Data.BuildGasstation(stage, true)));
        sheet.Section("Missions");
        sheet.Button("New offers", static () => KrMissionGenerator.GenerateMissions());
    }

    /// <summary>
    /// The first button passes None, and the action decides what that means: DiscoverLocations
    /// takes it as every stage, UnlockStage hands it on as a stage of its own.
    /// </summary>
    private static void AddStages(DebugSheet sheet, string section, string all, Action<KrEVOStage> act)
    {
        sheet.Section(section);
        sheet.Button(all, () => act(KrEVOStage.None));
        foreach (KrEVOStage stage in stages) sheet.Button(stage.ToString(), () => act(stage));
    }

    private static void DiscoverLocations(KrEVOStage stage)
    {
        // Goes through the static locations only; custom ones, such as mission sites, stay as they
        // are.
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values)
            if (stage == KrEVOStage.None || location.evoStage == stage) location.Discover(showNotification: false);
    }

    private static void UnlockStage(KrEVOStage stage)
    {
        KrLocationManager.Instance.UnlockEvoStage(stage);
        // Moves the barriers to match the stage just unlocked and has the profile updated with
        // them.
        KrLocationManager.Instance.SetEvoStageBarriers(stage, updateProfile: true);
    }

    public override void FillScreen()
    {
        // One answer holds for all three stages of a building. It is asked only when the page is
        // filled, not after a click here.
        foreach (KrUIButton button in buttonsWorkshop) button.SetEnabled(KrBalancingManager.CanBuildExtensionWorkshop());
        foreach (KrUIButton button in buttonsGasStation) button.SetEnabled(KrBalancingManager.CanBuildExtensionGasstation());
    }
}
