using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>A small picture of a machine in the dealer's row. Selected, it brings the machine onto the stage.</summary>
public sealed class KrUIMachineThumbnail : KrUICard<KrMachine.MachineData>
{
    public const float Width = 212;
    public const float Height = 148;
    private const float BadgeMargin = 10;

    private LoadedPicture picture = null!;
    private Image sign = null!;
    private SceneObject locked = null!;
    private Image frame = null!;
    private KrUIStatusIcon badge = null!, needed = null!;

    /// <summary>Raised when the machine is selected, and when it is pressed.</summary>
    public Action<KrMachine.MachineData>? Chosen, Pressed;

    public static KrUIMachineThumbnail Build(SceneObject parent)
    {
        SceneObject made = parent.AddChild("Machine");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(Width, Height));
        Image plate = made.Add<Image>();
        plate.Color = Palette.Glass;
        plate.Corner = Kit.Corner;
        KrUIMachineThumbnail card = made.Add<KrUIMachineThumbnail>();
        Kit kit = Kit.In(made);
        card.sign = kit.Icon((Sprite?)null, kit.Area.MiddleX, kit.Area.MiddleY, 72, Palette.SoftText);
        Image shown = kit.Picture(null, kit.Area, Kit.Corner);
        shown.Color = Color.Clear;
        shown.IsPointerTarget = false;
        card.picture = LoadedPicture.On(shown);
        card.locked = kit.Locked(kit.Area).Parent;
        card.badge = KrUIStatusIcon.Build(kit, BadgeMargin, BadgeMargin);
        card.needed = KrUIStatusIcon.Build(kit, BadgeMargin, Height - BadgeMargin - KrUIStatusIcon.Height);
        card.frame = kit.Outline(kit.Area, Palette.Yellow, 5);
        card.Button = kit.Pressable<KrUICardButton>(plate, () => card.Pressed?.Invoke(card.Item!));
        card.Button.SelectionListener += () => card.Chosen?.Invoke(card.Item!);
        return card;
    }

    public override void RefreshCellView()
    {
        if (Item is not { } machine) return;
        picture.Show($"UI/Machines/{machine.machineID}");
        sign.Sprite = MachineSheet.SignOf(machine);
        locked.SetActive(!machine.IsUnlocked);
        bool isNew = machine.IsUnlocked && !KrProfileManager.ActiveProfile.Data.PlayerStats.MachineIsSeen(machine.machineID);
        if (isNew) badge.SetStatus(KrText.missions_new.Translate(), Palette.Yellow);
        else badge.SetActive(false);
        if (IsNeeded) needed.SetStatus(Icons.Find("x50_Icons_Job"), Palette.Yellow);
        else needed.SetActive(false);
    }

    /// <summary>The running mission asks for such a machine, and the company has none.</summary>
    public bool IsNeeded { get; set; }

    /// <summary>The machine could be bought, and is new to the player until the dealer's page closes.</summary>
    public bool IsNew => badge.IsActive;

    /// <summary>The machine on the stage keeps its frame when the selection goes on to the buttons.</summary>
    public void Mark(KrMachine.MachineData? onStage) => frame.Object.SetActive(Item == onStage);
}
