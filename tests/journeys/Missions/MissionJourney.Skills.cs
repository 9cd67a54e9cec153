using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

// Skill points are spent in the company's menu.
public abstract partial class MissionJourney
{
    /// <summary>Learns the next skills of a branch, as far as there are points, up to a level.</summary>
    protected void Learn(SkillBranchID branch, int level)
    {
        int column = KrSkillSystem.AllSkillBranches.FindIndex(one => one.SkillBranchID == branch);
        KrSkillBranch wanted = KrSkillSystem.AllSkillBranches[column];
        if (wanted.Level >= level || KrSkillSystem.FreePoints == 0) return;
        EnterRoom(KrUIScreen.ScreenType.ProfileSkills);
        SkillTree tree = KrUIManager.ActiveMenu!.Object.GetInChildren<SkillTree>()!;
        while (wanted.Level < level && KrSkillSystem.FreePoints > 0)
        {
            int before = wanted.Level;
            Click(Middle(tree.NodeOf(column, before)));
            Pass(0.5f);
            PressLearn();
            Check(wanted.Level > before, $"a skill of {branch} is learned");
        }
        LeaveMenu();
        Console.WriteLine($"{branch}: {wanted.Level} skills learned, {KrSkillSystem.FreePoints} points left");
    }

    /// <summary>Learns the skill that is chosen in the open tree.</summary>
    protected void PressLearn()
    {
        Click(Middle(KrUIManager.ActiveMenu!.Object.GetAllInChildren<KrUIButton>()
            .First(static button => button.textLabel && button.textLabel.Content == KrText.skills_learn.Translate())));
        Pass(0.7f);
        if (KrUIManager.ActiveWindow) ClickOn("Accept");
        Pass(1);
    }
}
