/*
 * Lists places, each with a button to put the machine there and one to show the way. FillScreen
 * makes a row per location and ClearScreen destroys them, while the button that stops navigation
 * is built once and stays. A row gets only the location's ID and looks the location up itself in
 * Init, then keeps it for both buttons.
 */
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Brings the machine to any place, or leads the way there.</summary>
public sealed class KrUIDebugScreenLocations : KrUIDebugScreen
{
    private const float RowHeight = 64;

    public KrUIScrollRect scrollView = null!;
    public KrUIButton buttonStopNavigation = null!;

    protected override KrUIScrollRect? ScrolledList => scrollView;

    public override void InitScreen()
    {
        // Cutting the top strip shrinks the place, so the list made last gets all that remains.
        Area place = PagePlace, top = place.CutTop(RowHeight, 12);
        Kit kit = Kit.On(Object);
        buttonStopNavigation = kit.Button<KrUIButton>(top.CutLeft(360), "Stop navigation");
        buttonStopNavigation.onClick += static () => KrUIManager.CloseNavigationIndicator(showMessage: true);
        scrollView = kit.List<KrUIScrollRect>(place);
    }

    public override void FillScreen()
    {
        KrLocationManager locations = KrLocationManager.Instance;
        // Without a location manager the list stays empty and only the button above it can be
        // used.
        if (!locations) return;
        foreach (KrLocation location in locations.staticLocations.Values) Add(location.uid);
        // Of the custom locations only those of missions are listed; static ones appear whatever
        // their type.
        foreach (KrLocation location in locations.customLocations.Values)
            if (location.type == KrLocationType.MissionLocation) Add(location.uid);
    }

    private void Add(string locationUID)
    {
        Kit row = Kit.Row(scrollView, RowHeight, locationUID);
        // The row was already made inside the scroll view, so it is only registered here and keeps
        // its parent.
        scrollView.AddElement(row.Parent.UiRect, setParent: false);
        row.Parent.Add<KrUIDebugLocationItem>().Init(row, locationUID);
    }

    /// <summary>
    /// FillScreen only appends, so without clearing first each place would be listed twice after a
    /// refresh.
    /// </summary>
    public override void ClearScreen() => scrollView.ClearContent(destroyElements: true);

    public override void OpenScreen()
    {
        base.OpenScreen();
        // An open window keeps the selection; otherwise controller input would move from it to
        // this page.
        if (!KrUIManager.ActiveWindow) buttonStopNavigation.Select();
    }
}

/// <summary>A place with the ways to get there.</summary>
public sealed class KrUIDebugLocationItem : KrBehaviour
{
    public KrUIText labelLocationName = null!;
    public KrUIButton buttonJumpToLocation = null!, buttonNavigateToLocation = null!;
    public KrLocation? location;

    public void Init(Kit row, string locationUID)
    {
        location = KrLocationManager.Instance.GetLocation(locationUID);
        Area place = row.Area;
        buttonNavigateToLocation = row.Button<KrUIButton>(place.CutRight(240, 12), "Navigate");
        buttonJumpToLocation = row.Button<KrUIButton>(place.CutRight(240, 12), "Jump");
        buttonNavigateToLocation.onClick += NavigateToLocation;
        buttonJumpToLocation.onClick += JumpToLocation;
        labelLocationName = row.Label<KrUIText>(place, locationUID, Lettering.Body, Palette.Text);
    }

    /// <summary>
    /// Does nothing while there is no current machine. The move costs nothing for delivery, and the
    /// menu stays open.
    /// </summary>
    public void JumpToLocation()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (machine)
            machine.SetToLocation(location, includeGlobalPoints: true, calcDeliveryCost: false, SetObjectParams.ResetStore, instant: false);
    }

    public void NavigateToLocation()
    {
        // A location that wasn't found leaves the current navigation untouched.
        if (location is not null) KrUIManager.ShowNavigationIndicator(location, showMessage: true);
    }
}
