/*
 * Lists the controls of the present machine as rows of icons or keys with a text.
 * SetupMachineControls throws all rows away and builds them again for one machine and the device
 * in use, so no row is ever updated in place. It runs when the display is enabled and on each
 * change of machine, mode, language or device. The part on the rear lever has no such event here,
 * so the HUD's slow refresh calls TellOfRear to look for it. Every row passes through AddRow,
 * which records it for the next clearing.
 */
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.UI.KrMenuControllerButtons;

namespace Kr.UI;

/// <summary>What the gamepad's buttons do in the present machine, or mouse and keys beyond those that stand on the controls.</summary>
public sealed class KrUIHUDControlsDisplay : Component
{
    /// <summary>Buttons pressed together (combination) or instead of one another (seperator), and what they do.</summary>
    public sealed record KrUIMachineControls(KrText defaultText, KrMenuControllerButtons[] button, bool combination = false,
        bool seperator = false);

    /// <summary>
    /// Shown for the gamepad even when the player sits in no machine.
    /// </summary>
    public KrUIMachineControls[] default_controls =
    [
        new(KrText.hud_PadMenu, [X]), new(KrText.hud_PadSight, [Y]),
    ];

    /// <summary>
    /// The view has two forms: the right stick alone while it is free, or B together with the left
    /// stick when the machine needs the right one.
    /// </summary>
    private static readonly KrUIMachineControls view = new(KrText.hud_PadView, [RightStick]),
        viewAtWork = new(KrText.hud_PadView, [B, LeftStick], combination: true),
        bed = new(KrText.hud_PadTip, [ShoulderRight, ShoulderLeft], seperator: true),
        ramps = new(KrText.hud_PadRamps, [ShoulderRight, ShoulderLeft], seperator: true);

    public KrUIMachineControls[] track_controls = [new(KrText.hud_PadForwards, [TriggerLeft, TriggerRight], seperator: true),
        new(KrText.hud_PadBackwards, [ShoulderLeft, ShoulderRight], seperator: true)];
    public KrUIMachineControls[] drive_controls = [new(KrText.hud_PadPedals, [TriggerRight, TriggerLeft], seperator: true),
        new(KrText.hud_PadSteer, [LeftStick])];

    /// <summary>Takes a tool or sets it down, where the machine has a quick coupler.</summary>
    private static readonly KrUIMachineControls tool = new(KrText.hud_PadTool, [A]);

    /// <summary>Opens the menu of the place where the machine stands.</summary>
    public KrUIMachineControls locationContextMenu = new(KrText.hud_PadPlace, [A]);

    /// <summary>
    /// Rows for mouse and keyboard, the same for every machine and also without one.
    /// </summary>
    private static readonly (KrText Text, KeyCode Key)[] keys =
        [(KrText.hud_MouseMenu, KeyCode.MouseRight), (KrText.hud_PadMenu, KrInputManager.KeyMachineMenu),
            (KrText.hud_MouseView, KeyCode.MouseLeft), (KrText.hud_KeysView, KrKeyboardInputBehaviour.KeyTurnView),
            (KrText.toggleHeadLights, KeyCode.L)];

    /// <summary>
    /// Holds each row now on display. A row missing here would survive ClearControls and stand
    /// beside its successor.
    /// </summary>
    private readonly List<SceneObject> activeItems = [];
    /// <summary>
    /// Kept because changes of mode, language and device are answered by building again for the
    /// same machine.
    /// </summary>
    private KrMachine.MachineID currentId;
    /// <summary>
    /// The part found at the last look, or null. SetupMachineControls reads it but does not search
    /// for it.
    /// </summary>
    private KrMovementComponent? rear;

    internal static KrUIHUDControlsDisplay Build(SceneObject parent)
    {
        VerticalLayout list = parent.AddChild<VerticalLayout>("Controls");
        list.Spacing = 6;
        list.Padding = new Padding(16, 20, 12, 12);
        list.Object.Add<Image>(i =>
        {
            i.Color = Palette.DarkGlass;
            i.Corner = Kit.Corner;
            // The plate is mere background and must not catch the pointer.
            i.IsPointerTarget = false;
        });
        return list.Object.Add<KrUIHUDControlsDisplay>();
    }

    protected override void OnEnable()
    {
        KrEvents.MachineSwitched += OnMachineSwitched;
        KrEvents.MachineModeSwitched += OnModeSwitched;
        KrEvents.LanguageChanged += OnLanguageChanged;
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
        // Events that came while the display was off were missed, so it starts from the machine of
        // this moment.
        SetupMachineControls(KrMachineManager.CurrentMachineID);
    }

    protected override void OnDisable()
    {
        KrEvents.MachineSwitched -= OnMachineSwitched;
        KrEvents.MachineModeSwitched -= OnModeSwitched;
        KrEvents.LanguageChanged -= OnLanguageChanged;
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
    }

    /// <summary>
    /// Without a new machine the id becomes Undefined, which leaves the general rows.
    /// </summary>
    public void OnMachineSwitched(KrMachineSwitchedArgs args) =>
        SetupMachineControls(args.newMachine ? args.newMachine.data.machineID : KrMachine.MachineID.Undefined);

    /// <summary>
    /// The id is unchanged, but the mode decides whether the driving rows are listed.
    /// </summary>
    private void OnModeSwitched(KrMachineModeSwitchedArgs args) => SetupMachineControls(currentId);

    public void OnLanguageChanged(KrLanguageChangedArgs args) => SetupMachineControls(currentId);

    private void OnDeviceChanged(UsedDevice device) => SetupMachineControls(currentId);

    /// <summary>
    /// For a gamepad in a wheeled machine that is driving, with the right stick free and neither
    /// coupler nor rear part, this gives five rows: two from default_controls, the view, the pedals
    /// and the steering.
    /// </summary>
    public void SetupMachineControls(KrMachine.MachineID id)
    {
        currentId = id;
        ClearControls();
        // Without a seat or a manager, machine stays null and the tests below fall through to the
        // general rows.
        bool isSeated = id != KrMachine.MachineID.Undefined && KrMachineManager.Instance;
        KrMachine? machine = isSeated ? KrMachineManager.Instance.GetMachine(id) : null;
        bool hasCoupler = machine && Array.Exists(machine.machineComponents, static part => part is KrMachineComponentConnector);
        if (EventSystem.Device != UsedDevice.Gamepad)
        {
            foreach (var (text, key) in keys) AddKey(text, key);
            if (hasCoupler) AddKey(tool.defaultText, KrInputManager.InputData.SPECIAL_ACTION);
            // Mouse and keyboard end here; the rows below are for the gamepad alone.
            return;
        }
        foreach (KrUIMachineControls control in default_controls) CreateEntry(control);
        CreateEntry(KrUIHUDController.IsRightStickFree(isUpNeeded: false) ? view : viewAtWork);
        // Anything on the rear lever that is not a bed is named as ramps.
        if (rear) CreateEntry(rear.iconType == KrUIVirtualInput.IconType.Bed_Up_Down ? bed : ramps);
        if (hasCoupler) CreateEntry(tool);
        if (!machine) return;
        if (machine.currentMachineState != KrMachineState.Drive) return; // at work, sticks and levers bear the names of their controls
        // A drive type not named here adds no rows of its own.
        KrUIMachineControls[] own = machine.driveType switch
        {
            KrMachineDriveType.Track => track_controls,
            KrMachineDriveType.Wheel or KrMachineDriveType.Articulated => drive_controls,
            _ => [],
        };
        foreach (KrUIMachineControls control in own) CreateEntry(control);
    }

    /// <summary>A trailer brings its own bed or ramps, and a truck may change its body.</summary>
    internal void TellOfRear()
    {
        // With another device the answer is null, so the remembered part is dropped and is looked
        // for again once the gamepad is back.
        KrMovementComponent? found = EventSystem.Device == UsedDevice.Gamepad ? KrUIHUDController.PartOnRearLever : null;
        // Without this test all rows would be destroyed and rebuilt at every look.
        if (found == rear) return;
        // Must come before the rebuild, which chooses the row by this field.
        rear = found;
        SetupMachineControls(currentId);
    }

    private void AddKey(KrText text, KeyCode key)
    {
        SceneObject row = AddRow(text);
        row.Add<Image>(i => i.Color = Color.Clear);
        // Lets the row stand in for its key when it is pressed.
        PressesKeys.Of(row, () => key);
        KeyCap.InRow(row, key);
        KrUIHUDHelpTemplate.Line(row, text.Translate());
    }

    /// <summary>Adds the line of the place's menu, or takes it away.</summary>
    [Unused]
    public void ShowLocationEntry(bool show)
    {
        // AddRow names rows by the text's identifier and not its translation, so the row is found
        // in any language.
        string name = locationContextMenu.defaultText.ToString();
        SceneObject? shown = activeItems.Find(item => item.Name == name);
        // Past this point either a row is wanted and missing, or unwanted and present, which is
        // why shown cannot be null further down.
        if (show == shown) return;
        if (show)
        {
            CreateEntry(locationContextMenu);
            return;
        }
        activeItems.Remove(shown!);
        shown!.Destroy();
    }

    public void ClearControls()
    {
        foreach (SceneObject item in activeItems) item.Destroy();
        // Emptied at once, so that a destroyed row is not destroyed again next time.
        activeItems.Clear();
    }

    public void CreateEntry(KrUIMachineControls control)
    {
        SceneObject row = AddRow(control.defaultText);
        for (int i = 0; i < control.button.Length; i++)
        {
            // No sign stands before the first icon. viewAtWork becomes B + left stick, bed becomes
            // right / left shoulder; with neither flag the icons stand side by side, and with both
            // the slash wins.
            if (i > 0 && (control.combination || control.seperator)) KrUIHUDHelpTemplate.Line(row, control.seperator ? "/" : "+");
            KrUIHUDHelpTemplate.AddIcon(row).Sprite = KrUIManager.GetPadIcon(control.button[i]);
        }
        KrUIHUDHelpTemplate.Line(row, control.defaultText.Translate());
    }

    private SceneObject AddRow(KrText text)
    {
        HorizontalLayout row = Object.AddChild<HorizontalLayout>(text.ToString());
        row.Spacing = 10;
        row.Alignment = new(0, 0.5f);
        // Registered here, so that callers need not think of clearing up.
        activeItems.Add(row.Object);
        return row.Object;
    }
}
