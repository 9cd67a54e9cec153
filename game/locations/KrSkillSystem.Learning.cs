using Kr.Core;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr;

// How the player spends skill points, and finds the skills again in the next game.
public static partial class KrSkillSystem
{
    /// <summary>Points that are left to spend.</summary>
    public static int FreePoints =>
        Math.Min(KrProfileManager.ActiveProfile.Data.AvailableSkillPoints, KrBalancingManager.Instance.MaxSkillPoints);

    /// <summary>There is a point for the next skill of the branch.</summary>
    public static bool CanLearn(KrSkillBranch branch) => !branch.Mastered && FreePoints > 0;

    /// <summary>Learns the next skill of a branch for a point. False when the branch is mastered or no point is left.</summary>
    public static bool Learn(KrSkillBranch branch)
    {
        if (!CanLearn(branch)) return false;
        branch.IncreaseLevel();
        KrProfileManager.ActiveProfile.Data.SetSkillbranchLevel(branch.SkillBranchID, branch.Level, fromFile: false);
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (machine) machine.NotifySkillTreeChange();
        KrAdministration.SaveCompany();
        return true;
    }

    /// <summary>Begins with what the company that is played now has learned.</summary>
    internal static void Restore()
    {
        ResetSkillSystem();
        foreach ((SkillBranchID branch, int level) in KrProfileManager.ActiveProfile.Data.LearnedSkills) SetBranchLevel(branch, level);
    }
}
