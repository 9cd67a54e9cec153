using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Thirty pictures of ordinary play as a player sees it, without the HUD: a street of each region in four lights, machines in the shade,
/// the places of a company, the garage and cabs. Taken before and after a change of the picture, they show what it does everywhere.
/// </summary>
public sealed class TakesOrdinaryPictures : Journey
{
    private const float Morning = 0.4f, Noon = 0.5f, Dusk = 0.765f, Night = 0.9f;

    /// <summary>Index of the heavy rain among the spells of weather, and its progress when it rains hardest.</summary>
    private const int Rain = 3;
    private const float Hardest = 0.5f;

    /// <summary>From the machine's left, at the height of a person's eyes.</summary>
    private static readonly Vector3 besideIt = new(-5.2f, 1.9f, 3.4f), itsBody = new(0, 1.15f, 0.5f);

    /// <summary>As low behind the loader as a player can bring the view, so that the whole plant is seen.</summary>
    private static readonly Vector3 behindIt = new(7, 3.4f, -13), thePlant = new(-10, 3.2f, 30);

    public override IEnumerable<string> Cases => ["alder-vale", "brackwater", "highmoor", "places", "hall", "cabs"];

    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (1920, 1080);

    protected override bool IsInOpenWorld => true;

    private static KrVisualFxSystem Fx => KrVisualFxSystem.Instance;

    protected override void Play()
    {
        AwaitCompanies();
        KrQualitySettings.ChangeQuality(KrQualitySettings.KrGraphicSettings.High); // lamps come with the tiles
        TakeTheSeat();
        HearTheFirstMission();
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values) location.Discover(showNotification: false);
        switch (Case)
        {
            case "alder-vale":
                ShowStreet(KrMachine.MachineID.Kobbin_E05_CompactExcavator, new(-394, -392.6f), new(-330, -382));
                ShowInShade("BankEVO1", KrMachine.MachineID.Kobbin_E05_CompactExcavator);
                break;
            case "brackwater":
                ShowStreet(KrMachine.MachineID.CV_K88_Dumper, new(700, 212), new(800, 212));
                ShowInShade("BankEVO2", KrMachine.MachineID.Ostrin_W50_WheelLoader);
                break;
            case "highmoor":
                ShowStreet(KrMachine.MachineID.DROVIK_VX_Tractor, new(-533, 568), new(-541, 700));
                break;
            case "places":
                ShowPlaces();
                break;
            case "hall":
                ShowHall(KrMachine.MachineID.Kobbin_S55_SkidSteerLoader, KrMachine.MachineID.Ostrin_E49_Excavator,
                    KrMachine.MachineID.BR_S150_TowerCrane);
                break;
            default:
                ShowCabs(KrMachine.MachineID.Kobbin_E05_CompactExcavator, KrMachine.MachineID.Ostrin_E49_Excavator,
                    KrMachine.MachineID.Velk_A40_ArticulatedTruck, KrMachine.MachineID.Ostrin_W50_WheelLoader,
                    KrMachine.MachineID.DROVIK_VX_Tractor, KrMachine.MachineID.Ostrin_R44_Roller);
                break;
        }
    }

    private void ShowStreet(KrMachine.MachineID id, Vector2 from, Vector2 to)
    {
        var (road, foot) = Layout.Shared.Network.Nearest(from);
        Vector2 ahead = road.Line.Ahead(foot.Along);
        float way = MathF.Sign(Vector2.Dot(ahead, to - from));
        Bring(id, road.PlaceAt(foot.Along, way * 1.7f, 0.1f), Turn.Look(ahead.At(0) * way));
        TakeAt(Noon, "noon");
        TakeAt(Dusk, "dusk");
        TakeAt(Night, "night");
        LetItRain();
        TakeAt(Morning, "rain");
        StopTheRain();
    }

    /// <summary>Before a house that keeps the sun from its street.</summary>
    private void ShowInShade(string house, KrMachine.MachineID id)
    {
        Parcel parcel = Layout.Shared[house];
        Vector2 ahead = parcel.Road.Line.Ahead(parcel.Access.Along);
        KrMachine machine = Bring(id, parcel.Road.PlaceAt(parcel.Access.Along, 1.7f, 0.1f), Turn.Look(ahead.At(0)));
        Hold(machine, besideIt, itsBody, () => TakeAt(Morning, "shade"));
    }

    private void ShowPlaces()
    {
        StandAt("HomebaseEVO1", KrMachine.MachineID.Kobbin_E05_CompactExcavator, 2, 14);
        TakeAt(Noon, "home yard");
        TakeAt(Night, "home yard by night");
        StandAt("HomebaseEVO3", KrMachine.MachineID.CV_K88_Dumper, 2, 14);
        TakeAt(Night, "city yard by night");
        StandAt("VehicleTraderEVO1", KrMachine.MachineID.Kobbin_E05_CompactExcavator, 0, 4);
        TakeAt(Noon, "dealer");
        StandAt("VehicleTraderEVO2", KrMachine.MachineID.CV_K88_Dumper, 0, 4);
        TakeAt(Dusk, "dealer at dusk");
        KrMachine loader = StandAt("GravelPlantEVO1", KrMachine.MachineID.Ostrin_W50_WheelLoader, 6, -2);
        Hold(loader, behindIt, thePlant, () =>
        {
            TakeAt(Noon, "gravel plant");
            LetItRain();
            TakeAt(Morning, "gravel plant in the rain");
        });
    }

    private void ShowHall(params KrMachine.MachineID[] machines)
    {
        Parcel home = Layout.Shared["HomebaseEVO1"];
        foreach (var (i, id) in machines.Index())
            if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, home.Stands[i].At(home.Level + 0.1f));
        // A player comes here from the menu, which has closed the hint by then.
        foreach (KrUIOverlayWindow hint in Scenes.FindAll<KrUIOverlayWindow>()) hint.Object.SetActive(false);
        foreach (KrMachine.MachineID id in machines)
        {
            KrUIVehicleHallController.Instance!.OpenVehicleHall(KrMachineManager.Instance.GetMachineData(id));
            Until(static () => KrAdministration.VehicleHallActive, "the hall is open", 5);
            Pass(5);
            Take($"{id}");
            KrUIVehicleHallController.Instance.CloseVehicleHall();
            Pass(1);
        }
    }

    private void ShowCabs(params KrMachine.MachineID[] machines)
    {
        foreach (var (i, id) in machines.Index())
        {
            KrMachine machine = StandAt("HomebaseEVO1", id, 8 * i - 18, 12);
            KrCameraManager.SetCameraTarget(SeatOf(machine), clearCurrentSelected: true);
            TakeAt(Morning, $"{id}");
        }
    }

    private static KrCameraTarget SeatOf(KrMachine machine) =>
        KrCameraManager.GetCameraTargets(machine.currentMachineState).OfType<KrCameraTargetInterieur>().First();

    private KrMachine StandAt(string yard, KrMachine.MachineID id, float right, float deep)
    {
        Parcel parcel = Layout.Shared[yard];
        return Bring(id, parcel.At(right, deep).At(parcel.Level + 0.1f), Turn.Look(parcel.Inwards.At(0)));
    }

    private KrMachine Bring(KrMachine.MachineID id, Vector3 place, Quaternion turn)
    {
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, place);
        Step();
        KrMachine machine = SitIn(id);
        machine.SetObject(place, turn, SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(4);
        return machine;
    }

    /// <summary>The camera stays at a place of the machine's own frame.</summary>
    private void Hold(KrMachine machine, Vector3 eye, Vector3 target, Action meanwhile)
    {
        bool isHeld = KrCameraManager.Instance.SetCameraAction(_ =>
        {
            Transform view = Camera.Main!.Transform;
            view.Position = machine.MainTransform!.ToWorldPoint(eye);
            view.LookAt(machine.MainTransform.ToWorldPoint(target));
        }, hideUI: true, unscaledDeltaTime: false, isCinematic: false);
        Check(isHeld, "the camera is free");
        meanwhile();
        KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
    }

    private void LetItRain()
    {
        Fx.AnimateDayTime = true; // the first mission holds the day
        Fx.StartAtmosphereSequence(Rain, Hardest);
        Pass(6);
        Fx.rain.roadWettness = 0.9f;
    }

    private void StopTheRain()
    {
        Fx.AtmosphereSequenceEnded();
        Fx.rain.roadWettness = 0;
        Pass(20);
    }

    private void TakeAt(float hour, string name)
    {
        Fx.SetDaytime(hour, instant: true);
        Step(); // from now on it is known whether lamps burn
        Fx.RenderAllCubemaps();
        KrLightsWrapperComponent lights = KrMachineManager.CurrentMachine!.LightsWrapper!;
        bool isDark = hour >= Dusk || Fx.AreLampsLit;
        if (lights.HeadlightsEnabled != isDark) lights.ToggleHeadLights();
        Pass(3);
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        PictureWithoutDisplay(name);
    }

    /// <summary>The game has chosen what suits this computer, which may have no GPU.</summary>
    private void Take(string name)
    {
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        Picture(name);
    }
}
