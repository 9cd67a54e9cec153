/*
 * Shows a tree with one column for each skill branch, beside a card that describes the chosen
 * node. A move in the tree leads to ShowSkill; confirming a node and pressing the button both lead
 * to Learn, which redraws the screen after a success. Columns have the same index as Branches, and
 * nodes count from 0 while GetSkill counts from 1. A branch's Level is the number of its learned
 * skills and therefore also the index of the node that can be learned next.
 */
using Kr.Localization;
using Kr.Sound;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSkills>(ScreenType.ProfileSkills, above: ScreenType.ProfileSelection)]

namespace Kr.UI;

/// <summary>What the player has learned and can learn next, and a description of the chosen skill.</summary>
public sealed class KrUICompanyScreenSkills : KrUIScreen
{
    private const float DetailsWidth = 440;

    private PageFrame frame = null!;
    private SkillTree tree = null!;
    private Image icon = null!;
    private Text skillName = null!;
    private Text description = null!;
    private Text points = null!;
    private KrUIButton learn = null!;

    private static List<KrSkillBranch> Branches => KrSkillSystem.AllSkillBranches;

    /// <summary>
    /// Holds because InitScreen built the columns in the order of Branches; if the list changed its
    /// order while the screen exists, the wrong branch would be described and learned.
    /// </summary>
    private KrSkillBranch Branch => Branches[tree.Chosen.Branch];

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_skills);
        // The details are cut off first, so the tree gets what is left of frame.Place.
        Area details = frame.Place.CutRight(DetailsWidth, 40);
        var branches = new (string, string)[Branches.Count];
        // Names stay empty here, since FillScreen sets them, translated, at every refresh.
        for (int i = 0; i < branches.Length; i++) branches[i] = (KrSkillSystem.skillIcons[Branches[i].SkillBranchID].ToString(), "");
        tree = frame.Kit.Card(frame.Place, "Tree").SkillTree(frame.Place, KrSkillSystem.MaxSkillBranchLevel, branches);
        tree.Changed.Add(_ => ShowSkill());
        tree.Confirmed.Add(_ => Learn());
        BuildDetails(frame.Kit.Card(details, "Skill"), details.Inset(32, 32));
    }

    private void BuildDetails(Kit card, Area place)
    {
        // The order of the cuts is the layout: the button takes the bottom, the points stand above
        // it, icon and name take the top, and the description gets the rest.
        learn = card.Button(place.CutBottom(Kit.ButtonHeight, 20), KrText.skills_learn, Learn, Rank.Main);
        points = card.Label(place.CutBottom(40), "", Lettering.Strong, Palette.Text, TextAlign.Center);
        icon = card.Icon((Sprite?)null, place.MiddleX, place.Y + 84, 132, Palette.Yellow);
        place.CutTop(184);
        skillName = card.Label(place.CutTop(46, 12), "", Lettering.Heading, Palette.Text, TextAlign.Center);
        description = card.Paragraph(place, "", Lettering.Body, Palette.SoftText, TextAlign.Center);
    }

    public override void FillScreen()
    {
        for (int i = 0; i < Branches.Count; i++)
        {
            tree.SetName(i, Branches[i].Titel.Translate());
            tree.SetLearned(i, Branches[i].Level);
        }
        ShowSkill();
    }

    /// <summary>Keys begin at the first skill that can be learned.</summary>
    public override void ActivateNavigation()
    {
        // An element that is already remembered is kept, among them the node that Choose has set.
        if (!LastActiveNavigationElement)
        {
            // If all branches are mastered, FindIndex gives -1 and Max turns it into the first
            // branch. Min then keeps the node index on the tree when Level has reached
            // MaxSkillBranchLevel, as the last node is one below that.
            int branch = Math.Max(0, Branches.FindIndex(static entry => !entry.Mastered));
            NavigationStartElement = tree.NodeOf(branch, Math.Min(Branches[branch].Level, KrSkillSystem.MaxSkillBranchLevel - 1));
        }
        base.ActivateNavigation();
    }

    /// <summary>Begins at a skill for which the player has come.</summary>
    internal void Choose(KrText skill)
    {
        // Searches every node for the skill's name and stops at the first match. Without a match
        // the choice stays as it was.
        for (int branch = 0; branch < Branches.Count; branch++)
            for (int level = 0; level < KrSkillSystem.MaxSkillBranchLevel; level++)
            {
                if (Branches[branch].GetSkill(level + 1).skillName != skill) continue;
                tree.Choose(branch, level);
                // Remembered as well as chosen, so that ActivateNavigation doesn't replace it with
                // its own start.
                LastActiveNavigationElement = tree.NodeOf(branch, level);
                if (NeedsSelection) LastActiveNavigationElement.Select();
                return;
            }
    }

    private void ShowSkill()
    {
        int level = tree.Chosen.Level;
        KrSkill skill = Branch.GetSkill(level + 1);
        icon.Sprite = Icons.Find(KrSkillSystem.skillIcons[Branch.SkillBranchID].ToString());
        skillName.Content = skill.GetSkillName();
        description.Content = skill.GetTooltipp();
        // With a Level of 2, nodes 0 and 1 are learned, node 2 can be learned next, and nodes from
        // 3 on are locked.
        bool isLearned = level < Branch.Level;
        if (isLearned) frame.ShowKeys();
        else frame.ShowKeys(("A", KrText.skills_learn));
        points.Content = isLearned ? KrText.skills_learned.Translate()
            : level > Branch.Level ? KrText.skills_locked.Translate() : KrText.skills_free.Translate(KrSkillSystem.FreePoints);
        // Enabled for the next skill of the branch if it can be learned now. The button's function
        // is kept in the other cases, because Learn has a message for a locked skill and one for
        // missing points.
        learn.SetEnabled(level == Branch.Level && KrSkillSystem.CanLearn(Branch), keepFunctionalityActive: true);
        // Back to the skill that is described, and not to the nearest.
        learn.Navigation = new(NavigationMode.Explicit) { Left = tree.NodeOf(tree.Chosen.Branch, level) };
    }

    /// <summary>The skill is described beside the button, so nobody is asked again.</summary>
    private void Learn()
    {
        // Read before anything is learned, as the same level is needed after the refresh to select
        // the node again.
        int level = tree.Chosen.Level;
        KrSkillBranch branch = Branch;
        // A learned skill has nothing left to do. After this, a higher level means that an earlier
        // skill is missing, and an equal one that only the points can be in the way. Sound and
        // refresh follow only if KrSkillSystem.Learn reports success.
        if (level < branch.Level) return;
        if (level > branch.Level) KrUIWindowController.ShowMessageWindow(KrText.skills_locked, 2);
        else if (!KrSkillSystem.CanLearn(branch))
            KrUIWindowController.ShowConfirmWindow(KrText.skills_noPoints, KrText.skills_noPointsInfo, null);
        else if (KrSkillSystem.Learn(branch))
        {
            KrSoundManager.PlayUISound(KrUISoundId.SKILLS_APPLIED);
            RefreshScreen(immediate: true);
            if (NeedsSelection) tree.NodeOf(tree.Chosen.Branch, level).Select(); // the next skill stands above it
        }
    }
}
