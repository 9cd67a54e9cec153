using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>
/// The round map in the corner. It turns so that up is where the player looks; places in the neighbourhood lie on it or point from its
/// rim.
/// </summary>
public partial class KrUIMinimap : KrBehaviour
{
    public enum State { Off = 0, On = 1 }

    /// <summary>Degrees and metres that nobody sees on so small a map.</summary>
    private const float LeastTurn = 0.4f, LeastWay = 0.35f;

    public CanvasGroup cGroup = null!;

    /// <summary>The markers' middle.</summary>
    public UiRect itemRoot = null!, northRectTransfrom = null!;

    public KrUIMinimapItem activeTarget = null!, activeConstructionSite = null!;

    /// <summary>Metres: nearer locations get a marker; even nearer ones lie on the map itself.</summary>
    public float maxRadius = 500, innerRadius = 100;

    /// <summary>A press on the map puts it away, the other button brings it back.</summary>
    public KrUIButton buttonToggleMinimap = null!, buttonShowMinimap = null!;

    /// <summary>The picture hangs on a pivot that turns. One unit is a metre.</summary>
    public UiRect rTransMapPivot = null!, rTransMapImage = null!;

    /// <summary>Frames between two looks for locations.</summary>
    public int updateFrequency = 60;

    private static readonly Vector3 northPole = new(0, 0, 50000);

    private bool minimapEnabled;
    private int frameCount;
    private (Vector3 Place, float Heading) shownFrom;

    /// <summary>Degrees from where the player looks to where the machine points.</summary>
    private float shownTurn;

    /// <summary>The player's choice.</summary>
    public State MinimapState { get; private set; } = State.On;

    public bool IsShown => MinimapState == State.On;

    public bool IsMinimapActive => minimapEnabled && KrUIHUDController.HUDActive;

    public override void Init()
    {
        buttonToggleMinimap.onClick += ToggleMinimap;
        buttonShowMinimap.onClick += ToggleMinimap;
        cGroup.Alpha = 0; // a company may begin at work, where the map is away
        ShowChoice();
    }

    public void SetEnabled(bool enable)
    {
        if (minimapEnabled == enable) return;
        minimapEnabled = enable;
        cGroup.Alpha = enable ? 1 : 0;
        if (enable)
        {
            SetupLocations();
            SetupConstructionSite();
            RegisterForUpdate(KrUIManager.Instance);
            KrEvents.MachineSwitched += OnMachineSwitched;
            KrEvents.MissionStateChanged += OnMissionStateChange;
            return;
        }
        KrEvents.MachineSwitched -= OnMachineSwitched;
        KrEvents.MissionStateChanged -= OnMissionStateChange;
        UnregisterFromUpdate();
    }

    public void ToggleMinimap()
    {
        MinimapState = MinimapState == State.On ? State.Off : State.On;
        SetEnabled(MinimapState == State.On);
        ShowChoice();
    }

    private void ShowChoice()
    {
        cGroup.BlocksPointer = IsShown;
        buttonShowMinimap.SetActive(!IsShown);
    }

    public override void OnUpdate()
    {
        if (frameCount < updateFrequency) frameCount++;
        else SetupLocations();
        if (KrCameraManager.CurrentCamera is not { } camera || !KrMachineManager.CurrentMachine) return;
        Vector3 place = KrMachineManager.CurrentMachine.GetPosition(), forward = camera.Transform.Forward;
        float heading = MathF.Atan2(forward.X, forward.Z) * (180 / MathF.PI);
        PointPlayer(KrMachineManager.CurrentMachine, heading);
        if (picture.Follow(place))
        {
            country.Texture = picture.Texture;
            country.Color = Color.White.WithAlpha(picture.IsReady ? 1 : 0);
            Refresh();
        }
        if (MathF.Abs(Turn.Difference(heading, shownFrom.Heading)) < LeastTurn
            && KrUtil.Distance2dSqr(place, shownFrom.Place) < LeastWay * LeastWay)
            return;
        shownFrom = (place, heading);
        Show(place, camera.Transform.Position, heading);
    }

    private void PointPlayer(KrMachine machine, float heading)
    {
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, machine.GetRotation());
        float turn = heading - MathF.Atan2(ahead.X, ahead.Z) * (180 / MathF.PI);
        if (MathF.Abs(Turn.Difference(turn, shownTurn)) < LeastTurn) return;
        shownTurn = turn;
        player.LocalRotation = Turn.Euler(0, 0, turn);
    }

    private void Show(Vector3 place, Vector3 eye, float heading)
    {
        rTransMapPivot.LocalRotation = Turn.Euler(0, 0, heading);
        rTransMapImage.AnchoredPosition = new(picture.Center.X - place.X, picture.Center.Z - place.Z);
        Vector3 toNorth = northPole - eye;
        northRectTransfrom.AnchoredPosition = KrUIMinimapItem.OnRim(
            Turn.Difference(heading, MathF.Atan2(toNorth.X, toNorth.Z) * (180 / MathF.PI)), KrUIMinimapItem.Rim);
        if (LeadsPlayer) activeTarget.Place(place, heading, innerRadius);
        if (isConstructionSiteActive) activeConstructionSite.Place(place, heading, innerRadius);
        foreach (KrUIMinimapItem item in activeItems.Values) item.Place(place, heading, innerRadius);
    }

    /// <summary>Everything is placed anew in the next frame.</summary>
    private void Refresh() => shownFrom.Place = new(float.PositiveInfinity);

    public void OnMachineSwitched(KrMachineSwitchedArgs args) { if (IsMinimapActive) SetupLocations(); }

    /// <summary>Also behind the loading screen, where a saved mission goes on.</summary>
    public void OnMissionStateChange(KrMissionStateChangeArgs args) => SetupConstructionSite();

    protected override void OnDestroy()
    {
        SetEnabled(false);
        KrEvents.MachineLocationToggle -= OnMachineEnterLocationNavTarget;
        picture.Dispose();
        base.OnDestroy();
    }
}
