/*
 * Lays out a column of skill nodes for each branch, joined by stems, and keeps one node marked as
 * chosen. Build has to run first, since it fills the arrays that the other methods index. Pressing
 * or selecting a node leads to Choose, which moves the mark and raises Changed. What is learned is
 * separate: SetLearned shows it, and a press doesn't alter it.
 */
namespace Kr.UI;

/// <summary>Branches of skills that grow side by side from the ground up, one level for each point spent.</summary>
public sealed class SkillTree : UiComponent
{
    private const float LevelHeight = 148;
    private const float FirstLevel = 96;
    private const float StemWidth = 10;
    private const float NamesHeight = 76;

    private SkillNode[][] branches = [];
    private Image[][] stems = [];
    private Text[] names = [];

    /// <summary>Raised with branch and level, both from 0, when the player has chosen a skill.</summary>
    public Signal<(int Branch, int Level)> Changed { get; } = new();

    /// <summary>Raised when keys or a gamepad press the skill that is chosen already.</summary>
    public Signal<(int Branch, int Level)> Confirmed { get; } = new();

    public (int Branch, int Level) Chosen { get; private set; }

    internal void Build(Kit kit, int levels, ReadOnlySpan<(string Icon, string Name)> skills)
    {
        Area place = kit.Area;
        Area row = place.CutBottom(NamesHeight);
        kit.GroundLine(place.X + 32, place.Bottom, place.Width - 64, strokes: place.Width - 64, size: 1.3f);
        Area[] columns = place.Inset(16, 0).Columns(skills.Length, 0);
        branches = new SkillNode[skills.Length][];
        stems = new Image[skills.Length][];
        names = new Text[skills.Length];
        for (int branch = 0; branch < skills.Length; branch++)
        {
            Area column = columns[branch];
            BuildBranch(kit, column, branch, levels, skills[branch].Icon);
            Area name = new(column.X, row.Y + 24, column.Width, 44);
            names[branch] = kit.Label(name, skills[branch].Name, Lettering.Small, Palette.SoftText, TextAlign.Center);
        }
        // Chosen is (0, 0) from the start, so Choose would return at once and leave nothing
        // marked. Mark needs at least one branch with one level.
        Mark(0, 0);
    }

    private void BuildBranch(Kit kit, Area column, int branch, int levels, string icon)
    {
        branches[branch] = new SkillNode[levels];
        stems[branch] = new Image[levels];
        // With the column's bottom at 1000, level 0 lies at 904 and level 1 at 756. A stem runs
        // from its own node down to the node below, 756 + 148 = 904, or to the ground, 904 + 96 =
        // 1000.
        float Middle(int level) => column.Bottom - FirstLevel - level * LevelHeight;
        for (int level = 0; level < levels; level++)
        {
            float length = level == 0 ? FirstLevel : LevelHeight;
            Image stem = kit.Plate(new(column.MiddleX - StemWidth / 2, Middle(level), StemWidth, length), Palette.Control, 0, "Stem");
            stem.IsPointerTarget = false;
            stems[branch][level] = stem;
        }
        for (int level = 0; level < levels; level++)
        {
            // The handlers run after the loop and would all see the last value of level, so each
            // gets its own copy.
            int own = level;
            SkillNode node = SkillNode.Build(kit, column.MiddleX, Middle(level), icon);
            node.Clicked.Add(() => Press(branch, own));
            node.StateChanged.Add(change =>
            {
                if (change.State == SelectableState.Selected) Choose(branch, own);
            });
            branches[branch][level] = node;
        }
        SetLearned(branch, 0);
    }

    /// <summary>Shows how many levels of a branch are learned. The next one is open, those above are locked.</summary>
    public void SetLearned(int branch, int learned)
    {
        for (int level = 0; level < branches[branch].Length; level++)
        {
            // With 2 learned of 5, levels 0 and 1 are learned, 2 is open, 3 and 4 are locked.
            // Stems 0 to 2 are lit, as the last leads to the open node. When all are learned, none
            // is open.
            branches[branch][level].Skill = level < learned ? SkillState.Learned : level == learned ? SkillState.Open : SkillState.Locked;
            stems[branch][level].Color = level <= learned ? Palette.Lime : Palette.Control;
        }
    }

    public SkillNode NodeOf(int branch, int level) => branches[branch][level];

    /// <summary>Writes another name under a branch, such as after a change of the language.</summary>
    public void SetName(int branch, string name) => names[branch].Content = name;

    private void Press(int branch, int level)
    {
        // Read before Choose, after which the comparison would always hold.
        bool wasChosen = Chosen == (branch, level);
        Choose(branch, level);
        if (wasChosen && EventSystem.ShowsFocus) Confirmed.Invoke(Chosen);
    }

    public void Choose(int branch, int level)
    {
        // Selecting and pressing the same node both end here; this keeps Changed from being raised
        // twice.
        if (Chosen == (branch, level)) return;
        Mark(branch, level);
        Changed.Invoke(Chosen);
    }

    private void Mark(int branch, int level)
    {
        // The old node is found through Chosen, so it is unmarked before Chosen changes. Clearing
        // first also leaves the mark on when both are the same node, as in Build.
        NodeOf(Chosen.Branch, Chosen.Level).IsChosen = false;
        Chosen = (branch, level);
        NodeOf(branch, level).IsChosen = true;
        for (int i = 0; i < names.Length; i++)
        {
            bool isChosen = i == branch;
            (isChosen ? Lettering.SmallStrong : Lettering.Small).ApplyTo(names[i]);
            names[i].Color = isChosen ? Palette.Text : Palette.SoftText;
        }
    }
}
