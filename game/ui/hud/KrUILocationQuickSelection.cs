/*
 * Splits a list of places by region and shows those of the chosen tab. OpenSelection keeps the
 * whole list, enables the tabs up to HighestOpenStage and chooses the region where the player is.
 * Clicks reach SetTab through OnTab and the gamepad's bumpers through Step; SetTab sets all
 * toggles and calls RefreshSelection, which filters the list before the base class goes on with
 * it. The state shared by these steps is selectedStage, allSelectionItems and IsOpen, and they
 * must be set before SetTab can refresh anything.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>The places to which the player's machine can be brought, one tab for each region.</summary>
public sealed class KrUILocationQuickSelection : KrUIQuickSelection
{
    /// <summary>
    /// Filled by BuildTabs with three regions, beginning at EVO1. Init and OpenSelection go through
    /// it, so the tabs must be built before either does.
    /// </summary>
    private readonly Dictionary<KrEVOStage, KrUIToggle> toggleDict = [];
    private KrEVOStage selectedStage = KrEVOStage.EVO1;
    private List<ItemData> allSelectionItems = [];

    private static KrEVOStage Unlocked => KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;

    /// <summary>
    /// The region whose roads are open counts before the company has settled there, and so does any region where the player is.
    /// </summary>
    private static KrEVOStage HighestOpenStage
    {
        get
        {
            // With EVO1 unlocked and the barriers at EVO2, the highest is EVO2; if the player is
            // in EVO3 all the same, it is EVO3. A barrier value that is not exactly one above the
            // unlocked stage adds nothing.
            KrEVOStage here = KrLocationManager.Instance.GetCurrentStage();
            bool isNextOpen = KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers == Unlocked + 1;
            KrEVOStage highest = isNextOpen ? Unlocked + 1 : Unlocked;
            return here > highest ? here : highest;
        }
    }

    protected override void BuildTabs(Kit kit, ref Area inside)
    {
        Area row = inside.CutTop(56, 16);
        Area[] places = row.Columns(3, 8);
        float beside = kit.Area.Right - 56, head = row.Y - 48;
        KeyCap.Put(kit, beside - 66, head, KeyCode.None, "xbox_bumper_left");
        KeyCap.Put(kit, beside, head, KeyCode.None, "xbox_bumper_right");
        // The stages and their texts are both counted up from EVO1, so the two enums must keep
        // these members in the same order without gaps.
        for (int i = 0; i < places.Length; i++) toggleDict[KrEVOStage.EVO1 + i] = BuildTab(kit, places[i], KrText.EVO1 + i);
    }

    private static KrUIToggle BuildTab(Kit kit, Area at, KrText name)
    {
        Image plate = kit.Plate(at, Palette.Ground, name: name.ToString());
        Kit tab = kit.In(plate, at);
        KrUIText label = tab.Label(at.Inset(12, 0), name, Lettering.Strong, Palette.SoftText, TextAlign.Center);
        Image line = tab.Plate(new(at.X, at.Bottom - 5, at.Width, 5), Palette.Yellow, 0, "Line");
        line.IsPointerTarget = false;
        line.Object.SetActive(false);
        KrUIToggle toggle = plate.Object.Add<KrUIToggle>(t =>
        {
            t.textLabel = label;
            t.imgToggle = plate;
        });
        ControlLook.On(toggle, plate, new(Palette.Ground, Palette.Raised, Palette.Night) { Focused = Palette.Raised }, shrinks: false);
        // The look follows the toggle's value, whoever sets it. OpenSelection colours only tabs
        // that are off, so that it doesn't undo the colour given here.
        toggle.onValueChanged.Add(on =>
        {
            line.Object.SetActive(on);
            label.Color = on ? Palette.Text : Palette.SoftText;
        });
        return toggle;
    }

    public override void Init()
    {
        base.Init();
        // While the selection is closed, changes of a toggle are ignored here, so they can't move
        // the chosen region.
        foreach (var (stage, toggle) in toggleDict) toggle.onValueChanged.Add(on => { if (IsOpen) OnTab(stage, on); });
    }

    /// <summary>One tab is always chosen.</summary>
    private void OnTab(KrEVOStage stage, bool on)
    {
        // A tab that is switched off while it is the chosen one is switched on again, so a second
        // click on it leaves no region empty.
        if (on && stage != selectedStage) SetTab(stage);
        else if (!on && stage == selectedStage) toggleDict[stage].IsOn = true;
    }

    public void SetTab(KrEVOStage stage)
    {
        // Set before the toggles, because their change can lead back into OnTab. The old tab is
        // then no longer the chosen one and may go off, and the new one is no longer different, so
        // neither calls SetTab again.
        selectedStage = stage;
        foreach (var (other, toggle) in toggleDict) toggle.IsOn = other == stage;
        if (IsOpen) RefreshSelection();
    }

    public override void OpenSelection(List<ItemData> selectionItems, QuickSelectionType selectionType)
    {
        Begin(selectionType);
        machineInfo.SetActive(false);
        KrEVOStage highest = HighestOpenStage, current = KrLocationManager.Instance.GetCurrentStage();
        foreach (var (stage, toggle) in toggleDict)
        {
            toggle.SetEnabled(stage <= highest);
            if (!toggle.IsOn) toggle.textLabel!.Color = stage <= highest ? Palette.SoftText : Palette.Disabled;
        }
        // Outside all regions the first one is shown.
        selectedStage = current == KrEVOStage.None ? KrEVOStage.EVO1 : current;
        allSelectionItems = selectionItems;
        // SetTab refreshes only while IsOpen is true, and from allSelectionItems, so both are set
        // before it is called.
        IsOpen = true;
        SetTab(selectedStage);
        FireEvent();
        BeginAtChosen();
        HoldGame(true);
    }

    public override void RefreshSelection()
    {
        // FindAll makes a new list, so the caller's list keeps all its places for the other tabs.
        currentSelectionItems = allSelectionItems.FindAll(item => item.evoStage == selectedStage);
        base.RefreshSelection();
    }

    /// <summary>
    /// The bumpers go round within the open regions: if EVO2 is the highest, right leads from EVO2
    /// to EVO1, and left from EVO1 to EVO2.
    /// </summary>
    public override void OnBumperRight(KrInputManager.ButtonState state) =>
        Step(state, selectedStage + 1 > HighestOpenStage ? KrEVOStage.EVO1 : selectedStage + 1);

    public override void OnBumperLeft(KrInputManager.ButtonState state) =>
        Step(state, selectedStage <= KrEVOStage.EVO1 ? HighestOpenStage : selectedStage - 1);

    private void Step(KrInputManager.ButtonState state, KrEVOStage to)
    {
        // Only the release counts, so holding a bumper doesn't run through the regions.
        if (state != KrInputManager.ButtonState.Up) return;
        SetTab(to);
        BeginAtChosen();
    }

    public override void CloseSelection()
    {
        base.CloseSelection();
        // A new empty list takes its place; clearing the old one would empty the list that the
        // caller handed over.
        allSelectionItems = [];
    }
}
