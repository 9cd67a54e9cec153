/*
 * Answers questions about the rest of the game with fixed or settable values, and turns calls that
 * would do something into short strings in Noted. The tests read that list as Diary.Noted, so both
 * the wording and the order of the entries are what their assertions compare. A changed text or
 * number here changes results in SaveProgressTests and SaveSlotTests.
 */
using Kr;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>Stands for the parts of the game around the company.</summary>
public sealed class SaveNeighbours :
    IKrGameState, IKrEconomy, IKrBalancing, IKrAchievementBook, IKrFleet, IKrMissionBoard, IKrPlayerNotices, IKrAnalytics
{
    public List<string> Noted { get; } = [];

    public bool GameStarted { get; set; }

    public bool DevelopmentBuild => true;

    /// <summary>
    /// Level 1 is reached at 100, level 2 at 300 and level 3 at 600. With 450 the level is 2 and
    /// the progress (450 - 300) / (600 - 300) = 0.5.
    /// </summary>
    public int[] ExperienceTable { get; } = [100, 300, 600, 1000];

    public int MaxPlayerLevel => 3;

    public float CurrentCycleTime { get; set; }

    public uint CurrentCycleCount { get; set; }

    public float CycleLength { get; set; } = 3600;

    public float NewCycleLength { get; set; }

    public List<(KrMachine.MachineID, KrMachineExistence)> Machines { get; } = [];

    /// <summary>
    /// The interface hands out the public list itself, so an entry added there shows at once.
    /// </summary>
    IEnumerable<(KrMachine.MachineID MachineID, KrMachineExistence Existence)> IKrFleet.Machines => Machines;

    public float GetMachineRentalCosts(KrMachine.MachineID machineID) => 4000;

    public float GetMachineMaintenanceCosts(KrMachine.MachineID machineID, bool fullHealth) => 100.5f;

    public void SaveProfile(bool requestCloudSync, bool immediately) => Noted.Add("save");

    public void GenerateMissions() => Noted.Add("missions");

    public void ShowLevelUpWindow(int level, bool isParagonLevel) => Noted.Add($"{(isParagonLevel ? "paragon " : "")}window {level}");

    public void ShowMessageWindow(string text, float seconds, int windowID) => Noted.Add($"message for {seconds} s");

    public void IncreaseAchievement(KrAchievements id, float amount) => Noted.Add($"{id} {amount}");

    public void LogLevelUp(int level, int gainedSkillPoints, float timePlayed) => Noted.Add($"analytics {level}");

    public void LogPlayerBankrupt(float bankruptCounter) => Noted.Add("bankrupt");

    public void LogSkillAcquired(string skillId, int skillCount, int costs) => Noted.Add($"{skillId} {skillCount}");

    public void LogVehicleMoved(string vehicleId, float distanceInKM) => Noted.Add($"{vehicleId} {distanceInKM}");
}
