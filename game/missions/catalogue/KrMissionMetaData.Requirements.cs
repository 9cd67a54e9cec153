/*
 * Works out what the active profile still lacks for a mission and turns it into a yes or no, or
 * into a readable report. UpdateMissionRequirements fills a fresh KrMissionRequirements from the
 * record's values and the profile, leaving the lock to CheckLock and the machines to
 * CheckMachines. IsPlayable renews that result first and then hands it to Faults, which yields a
 * text for each kind of shortfall. The result stays in missionRequirements, so whoever reads the
 * field directly sees the state of the last update.
 */
using System.Globalization;
using System.Text;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.Mission;

public sealed partial class KrMissionMetaData
{
    internal KrMissionRequirements missionRequirements = new();

    /// <summary>As of now.</summary>
    public KrMissionRequirements MissionRequirements
    {
        // Each read runs the checks again and yields a new object; one fetched earlier doesn't
        // change. Keep the result when several values of the same moment are needed.
        get
        {
            UpdateMissionRequirements();
            return missionRequirements;
        }
    }

    public void UpdateMissionRequirements()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        KrEVOStage unlocked = profile.PlayerUnlockedEVOStage;
        // A new object starts with nothing missing, so the checks below need to write only what
        // falls short. Filling the old one again would keep needs that have been met since.
        var needs = new KrMissionRequirements();
        missionRequirements = needs;
        if (isUnlockedByMission) CheckLock(needs);
        // With 3 required and 1 purchased, 2 remain; with 5 purchased the difference of -2 becomes
        // 0.
        if (requiredPurchasedMachines > 0)
            needs.machinesToPurchase = Math.Max(0, requiredPurchasedMachines - KrMissionGenerator.GetCurrentPurchasedMachineCount());
        needs.playAbleOnlyOnceAlreadyPlayed = playableOnlyOnce && waitForUnlockedEvoStage <= unlocked && WasPlayed;
        CheckMachines(needs);
        // The lowest stage is enough: offered in stages 2 and 3 to a player at 1, the mission
        // needs 2. The count is tested first because Min throws on an empty list, and an empty
        // list asks for no stage.
        if (evoStages.Count > 0 && evoStages.Min() > unlocked) needs.neededEvoStage = evoStages.Min();
        if (currentEvoStage != KrEVOStage.None && currentEvoStage != unlocked) needs.currentEvoStage = currentEvoStage;
        if (neededPlayerLevel > profile.PlayerLevel) needs.neededPlayerLevel = neededPlayerLevel;
        // Only the gap is noted: 500 to begin with and 350 in hand give 150, and a richer player
        // gets 0.
        needs.neededMoneyForMission = Math.Max(0, MoneyToBegin - profile.PlayerMoney);
    }

    private void CheckLock(KrMissionRequirements needs)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        // One finished mission that lists this one is enough to open it. Finished ids without a
        // record are passed over.
        needs.isLocked = !profile.GetFinishedMissions()
            .Exists(id => KrMissionManager.GetMissionMetaData(id) is { } finished && finished.Unlocks(missionID));
        // The name serves only the report, so it is looked up just for a closed mission. Without a
        // manager the mission stays locked and missionToUnlock empty.
        if (!needs.isLocked || !KrMissionManager.Instance) return;
        // If several missions open this one, the last in the manager's list is named. If none
        // does, the empty name makes Faults choose its other text.
        needs.missionToUnlock = KrMissionManager.Instance.allMissionMetaDatas.FindLast(mission => mission.Unlocks(missionID))?.missionID
            ?? "";
    }

    internal bool Unlocks(string id) => unlockedMissions.Contains(id);

    private void CheckMachines(KrMissionRequirements needs)
    {
        (needs.missingMachines, needs.missingMachineFunctions) = Missing(includeRented: true);
        (needs.missingMachinesRentedExcluded, needs.missingMachineFunctionsRentedExcluded) = Missing(includeRented: false);
    }

    /// <summary>A machine that would do, and that the mission lends to whoever has none.</summary>
    internal KrMachine.MachineData? FindLent(Func<KrMachine.MachineData, bool> wouldDo) => lentMachines.Count == 0 ? null
        : lentMachines.ConvertAll(static id => KrMachineManager.Instance.GetMachineData(id)).Find(machine => wouldDo(machine));

    /// <summary>A machine that has to be bought anyway brings its functions.</summary>
    private (List<KrMachine.MachineID> Machines, List<KrMachine.MachineData.FunctionCategory> Functions) Missing(bool includeRented)
    {
        List<KrMachine.MachineID> owned = KrMissionGenerator.GetMachines(includeRented);
        List<KrMachine.MachineData.FunctionCategory> offered = KrMissionGenerator.GetMachineFunctions(includeRented, incluedStored: true);
        // A lent machine counts as present, even if the player owns none. This list has to be
        // ready before the functions, which are checked against it.
        List<KrMachine.MachineID> machines =
            RequiredMachineIDs.FindAll(machine => !owned.Contains(machine) && !lentMachines.Contains(machine));
        // A function is missing only if no machine at hand, no lent one and none of the missing
        // machines above covers it. If the player lacks a required machine that can also do a
        // required job, only the machine is listed, not the job as well.
        List<KrMachine.MachineData.FunctionCategory> functions = RequiredMachineFunctions.FindAll(function =>
            !offered.Exists(function.CanBeDoneWith) && FindLent(machine => machine.HasFunctionCategory(function)) is null
                && !machines.Exists(machine => KrMachineManager.Instance.GetMachineData(machine).HasFunctionCategory(function)));
        return (machines, functions);
    }

    /// <param name="createReport">Tells everything that is missing, not only whether something is.</param>
    public KrMissionRequirements.RequirementsReturn IsPlayable(bool createReport, bool checkMissingMachines)
    {
        UpdateMissionRequirements();
        IEnumerable<string> faults = Faults(missionRequirements, checkMissingMachines);
        // Faults runs lazily, so without a report Any stops at the first shortfall and the
        // remaining texts are never built.
        if (!createReport) return new(!faults.Any(), null);
        // Each fault is a text that isn't empty, so an empty result means playable, in agreement
        // with the short way above.
        string lines = string.Concat(faults);
        return new(lines.Length == 0, $"Check for Mission: '{missionID}'.{lines}");
    }

    /// <summary>
    /// With checkMissingMachines false, missing machines and functions neither block the mission
    /// nor appear in the report; the other needs still do.
    /// </summary>
    private static IEnumerable<string> Faults(KrMissionRequirements needs, bool checkMissingMachines)
    {
        if (needs.isLocked)
            yield return needs.missionToUnlock.Length == 0
                ? "\n- Mission needs to be unlocked. FOUND NO MISSION THAT IS UNLOCKING THIS MISSION."
                : $"\n- Mission needs to be unlocked by playing mission '{needs.missionToUnlock}'.";
        if (needs.machinesToPurchase > 0) yield return $"\n- Player needs to purchase {needs.machinesToPurchase} more machines.";
        if (checkMissingMachines && needs.missingMachineFunctions.Count > 0) yield return ListOf(needs.missingMachineFunctions);
        if (checkMissingMachines && needs.missingMachines.Count > 0)
            yield return "\n- Player needs the following machines:\n"
                + string.Concat(needs.missingMachines.ConvertAll(static machine => machine + "\n"));
        // None marks a need that is met, as 0 and empty lists do for the others.
        if (needs.neededEvoStage != KrEVOStage.None) yield return $"\n- Player needs the unlock evo stage: {needs.neededEvoStage}";
        if (needs.currentEvoStage != KrEVOStage.None)
            yield return $"\n- The mission can't be played if player is in another evo stage than: {needs.currentEvoStage}";
        if (needs.neededMoneyForMission > 0)
            yield return $"\n- Player needs this amount of money for mission: {needs.neededMoneyForMission}";
        if (needs.neededPlayerLevel > 0) yield return $"\n- Player level is to low. Needed Level: {needs.neededPlayerLevel}";
        if (needs.playAbleOnlyOnceAlreadyPlayed) yield return "\n- Player already played the mission and it is playable only once.";
    }

    private static string ListOf(List<KrMachine.MachineData.FunctionCategory> functions)
    {
        // Numbers are written in the invariant culture, so the lines look the same under each
        // system language.
        var text = new StringBuilder("\n- Player needs the following machine functions:\n");
        foreach (KrMachine.MachineData.FunctionCategory function in functions)
            text.Append(CultureInfo.InvariantCulture, $"   - {function.category} | {function.rank} | {function.workingHeight}\n");
        return text.ToString();
    }
}
