using Kr.FileSystem;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// The catalogue record of a mission: what it is called, where and when it can be played, what it opens, and a record for each of its
/// steps. It lies in the mission's own file and is shared: the generator notes the chosen site in it.
/// </summary>
public sealed partial class KrMissionMetaData : ISerializableData
{
    /// <summary>The version of its file.</summary>
    public float version = -1;

    /// <summary>Names the mission's template and its texts, too.</summary>
    public string missionID = "";
    public string header = "", description = "", author = "";

    /// <summary>The client.</summary>
    public string contractor = "";
    public int difficulty = 1, fType, tType;

    /// <summary>Minutes that it takes, about. The player compares its pay by them.</summary>
    public int timePrediction;

    /// <summary>Metres of the site, along the street and away from it.</summary>
    public int xLength, zLength;

    /// <summary>The ground of the site can be dug.</summary>
    public bool needsTerrains = true;
    public KrBuildingType buildingType;
    public KrMissionType missionType = KrMissionType.Contract;

    /// <summary>The stages in which it is offered.</summary>
    public List<KrEVOStage> evoStages = [];
    public int neededPlayerLevel;

    /// <summary>Money for the mission as such; see also <see cref="totalProfit"/>.</summary>
    public int profit;
    public int totalProfit;

    /// <summary>It is always played on <see cref="definedSite"/>.</summary>
    public bool useDefinedSite;
    public string definedSite = "";

    /// <summary>Chosen with the latest offer.</summary>
    public string constructionSiteID = "";
    public List<KrSubmissionMetaData> submissions = [];
    public bool hasValidPreviewPicture;
    public string spritePath = "";

    /// <summary>The next numbers for the uids of steps, conditions and actions.</summary>
    public int submissionIncrement, conditionIncrement, actionIncrement;

    /// <summary>It is never offered.</summary>
    public bool isHidden;

    /// <summary>What stands on the site afterwards, besides the site's own look.</summary>
    public string finalStatePrefabPath = "";

    /// <summary>It stays closed until a mission is finished that has it among its <see cref="unlockedMissions"/>.</summary>
    public bool isUnlockedByMission;
    public List<string> unlockedMissions = [];
    public List<KrBuildingType> unlockedBuildingTypes = [];

    /// <summary>The stage that opens when it is finished.</summary>
    public KrEVOStage unlockedEvoStage = KrEVOStage.None;

    /// <summary>Only while the player has opened just this stage.</summary>
    public KrEVOStage currentEvoStage = KrEVOStage.None;

    /// <summary>Until this stage is open, it can be played again although <see cref="playableOnlyOnce"/> is set.</summary>
    public KrEVOStage waitForUnlockedEvoStage = KrEVOStage.None;
    public bool playableOnlyOnce;
    public int requiredPurchasedMachines;

    /// <summary>It is always among the offers.</summary>
    public bool stayInGeneratedList;
    public string nextMissionToStart = "";
    public List<string> requiredPlayedMissions = [];

    /// <summary>The machine that a lesson explains, or those from which the player chooses one.</summary>
    public KrMachine.MachineID tutorialMachine;
    public List<KrMachine.MachineID> tutorialMachines = [];

    /// <summary>The one chosen.</summary>
    public KrMachine.MachineID selectedMachine;

    /// <summary>What the mission lends to whoever has none.</summary>
    public List<KrMachine.MachineID> lentMachines = [];

    public static KrMissionMetaData CreateInstance() => new();

    public bool IsLesson => missionType == KrMissionType.Tutorial;

    /// <summary>A lesson lends out the machine with all that it holds.</summary>
    public bool IsTutorialOf(KrMachine.MachineID machine) => IsLesson && machine != KrMachine.MachineID.Undefined
            && (tutorialMachine == machine || selectedMachine == machine || tutorialMachines.Contains(machine)
                || RequiredMachineIDs.Contains(machine));
}
