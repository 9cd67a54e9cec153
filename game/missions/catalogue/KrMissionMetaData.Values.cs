using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.Mission;

// What the record tells about money, cargo and machines.
public sealed partial class KrMissionMetaData
{
    private static readonly KrFunctionCategoryComparer byStrength = new();

    private List<KrMachine.MachineData.FunctionCategory> requiredMachineFunctions = [];
    private List<KrMachine.MachineID> requiredMachineIDs = [];
    private Dictionary<string, int>? requiredCargoObjects;

    /// <summary>A lesson about a chosen machine has the machine's name.</summary>
    public string Header => selectedMachine == KrMachine.MachineID.Undefined
        ? KrTextManager.GetTranslation(missionID) : KrTextManager.GetTranslation(selectedMachine);

    public string SpritePath => selectedMachine == KrMachine.MachineID.Undefined
        ? spritePath : KrMissionManager.SPRITE_BASE_PATH_TUTORIAL_MACHINES + selectedMachine;

    public Dictionary<string, int> RequiredCargoObjects =>
        requiredCargoObjects ??= KrMissionCargo.Sum(submissions.Select(static submission => submission.RequiredCargoObjects));

    public int RequiredMoneyForCargos => KrMissionCargo.PriceOf(RequiredCargoObjects);

    /// <summary>Of all its parts, for a company that has nothing; see <see cref="MoneyToBegin"/>.</summary>
    [Unused]
    public int RequiredMoneyForMission => RequiredMoneyForCargos + submissions.Sum(static submission => submission.GetCustomCosts());

    public List<KrMachine.MachineData.FunctionCategory> RequiredMachineFunctions => requiredMachineFunctions is []
        ? requiredMachineFunctions = WithoutCovered([.. submissions.SelectMany(static submission => submission.RequiredMachineFunctions)])
        : requiredMachineFunctions;

    public List<KrMachine.MachineID> RequiredMachineIDs => requiredMachineIDs is []
        ? requiredMachineIDs = [.. submissions.SelectMany(static submission => submission.RequiredMachineIDs).Distinct()]
        : requiredMachineIDs;

    public bool WasPlayed => KrProfileManager.ActiveProfile.HasFinishedMission(missionID);

    /// <summary>All special missions that it leads to have been played, so the chain can be played anew.</summary>
    public bool IsReplayableCampaignMission
    {
        get
        {
            if (missionType != KrMissionType.Special) return false;
            var visited = new HashSet<string>();
            KrMissionMetaData? next = this;
            while (next is { WasPlayed: true } && visited.Add(next.missionID))
            {
                if (next.unlockedMissions.Count != 1) return true;
                next = KrMissionManager.GetMissionMetaData(next.unlockedMissions[0]);
            }
            return next is { WasPlayed: true }; // a chain that leads back to itself
        }
    }

    public void GenererateTotalProfit() => totalProfit = profit + submissions.Sum(static submission => submission.GetTotalProfit());

    /// <summary>The part was over and paid before the mission was given up, and isn't done again.</summary>
    internal bool IsDone(KrSubmissionMetaData part) => KrProfileManager.ActiveProfile.IsBehind(missionID, part.uid);

    /// <summary>What the part brings to whoever takes the mission now and does it to its end.</summary>
    internal int GetProfitLeft(KrSubmissionMetaData part) => IsDone(part) ? 0
        : !IsLesson ? part.GetTotalProfit()
        : Math.Max(0, part.GetTotalProfit() - KrProfileManager.ActiveProfile.PaidFor(missionID, part.uid));

    /// <summary>Without the parts that were done before the mission was given up.</summary>
    internal Dictionary<string, int> CargoLeft =>
        KrMissionCargo.Sum(submissions.Where(part => !IsDone(part)).Select(static part => part.RequiredCargoObjects));

    /// <summary>What is left to buy: without what the company has, in its warehouse or anywhere in the world.</summary>
    internal Dictionary<string, int> CargoToBuy =>
        CargoLeft.ToDictionary(static cargo => cargo.Key, static cargo => Math.Max(0, cargo.Value - KrMissionCargo.CountOwned(cargo.Key)));

    /// <summary>What whoever takes the mission now has to pay before he is paid.</summary>
    internal int MoneyToBegin => KrMissionCargo.PriceOf(CargoToBuy)
        + submissions.Where(part => !IsDone(part)).Sum(static part => part.GetCustomCosts());

    internal int GetProfitLeft() => profit + submissions.Sum(GetProfitLeft);

    internal int GetExperienceLeft() => submissions.Sum(part =>
        part.GetTotalProfit() == 0 ? part.GetTotalExpirience()
            : (int)((long)part.GetTotalExpirience() * GetProfitLeft(part) / part.GetTotalProfit()));

    [Unused] public int GetTotalExperience() => submissions.Sum(static submission => submission.GetTotalExpirience());

    public void ClearRequiredCargoObject() => requiredCargoObjects = null;

    /// <summary>Without the jobs that can be done with one of the others.</summary>
    internal static List<KrMachine.MachineData.FunctionCategory> WithoutCovered(List<KrMachine.MachineData.FunctionCategory> functions)
    {
        var kept = new List<KrMachine.MachineData.FunctionCategory>();
        foreach (KrMachine.MachineData.FunctionCategory function in functions.Order(byStrength))
            if (!kept.Exists(function.CanBeDoneWith)) kept.Add(function);
        kept.Sort(byStrength);
        return kept;
    }
}
