namespace Kr.UI;

public enum SkillState { Locked, Open, Learned }

/// <summary>One skill of a <see cref="SkillTree"/>: a hexagon that can be pressed to read about the skill.</summary>
public sealed class SkillNode : Button
{
    public const float Size = 116;

    private Image plate = null!;
    private Image ring = null!;
    private Image picture = null!;
    private Sprite? icon;
    private SkillState skill;
    private bool isChosen;

    /// <summary>Locked skills show a lock, the next one to learn has a white ring, and learned ones are filled.</summary>
    public SkillState Skill
    {
        get => skill;
        set
        {
            skill = value;
            Show();
        }
    }

    /// <summary>The skill whose description is shown; its ring is yellow.</summary>
    public bool IsChosen
    {
        get => isChosen;
        set
        {
            isChosen = value;
            Show();
        }
    }

    /// <summary>Nobody comes down to the button that spends a point: it is to the right, or one more press on the chosen skill.</summary>
    public override Selectable? FindDown() => base.FindDown() is SkillNode below && below ? below : null;

    internal static SkillNode Build(Kit kit, float x, float y, string icon)
    {
        Area place = Area.Around(x, y, Size / 2);
        Image plate = kit.Icon("x128_Achievement_Background_01", x, y, Size, Palette.Control);
        plate.IsPointerTarget = true;
        Kit inside = kit.In(plate, place);
        SkillNode node = plate.Object.Add<SkillNode>();
        node.plate = plate;
        node.ring = inside.Icon("x60_Icon_SkillButton_Normal", x, y, Size, Palette.Text);
        node.picture = inside.Icon((Sprite?)null, x, y, Size / 2, Palette.Text);
        node.icon = Icons.Find(icon);
        ControlLook.On(node, null, default, shrinks: false).Corner = Size / 2;
        node.Show();
        return node;
    }

    private void Show()
    {
        bool isLocked = skill == SkillState.Locked;
        plate.Color = skill == SkillState.Learned ? Palette.Lime : Palette.Control;
        ring.Color = isChosen ? Palette.Yellow : Palette.Text;
        ring.Object.SetActive(isChosen || skill == SkillState.Open);
        picture.Sprite = isLocked ? Icons.Find("x30_Icons_Lock") : icon;
        picture.Color = skill switch { SkillState.Learned => Palette.Night, SkillState.Open => Palette.Text, _ => Palette.Edge };
        picture.UiRect.LocalScale = Vector3.One * (isLocked ? 0.72f : 1);
    }
}
