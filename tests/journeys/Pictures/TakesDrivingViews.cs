using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// The view that a driver has, on a street of each region: standing, and under way. Taken before and after a change of the views, they show
/// how much of the picture is the machine in its country, and how much bare ground.
/// </summary>
public sealed class TakesDrivingViews : Journey
{
    private const float Noon = 0.5f;

    public override IEnumerable<string> Cases => ["alder-vale", "brackwater", "highmoor"];

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    /// <summary>That of a new company. It stays where it was.</summary>
    private KrMachine.MachineID first;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values) location.Discover(showNotification: false);
        (Vector2 from, Vector2 to, KrMachine.MachineID[] machines) = Case switch
        {
            "alder-vale" => (new Vector2(-394, -392.6f), new Vector2(-330, -382), new[]
            {
                KrMachine.MachineID.KR_SUV, KrMachine.MachineID.CV_K88_Dumper, KrMachine.MachineID.Ostrin_W50_WheelLoader,
            }),
            "brackwater" => (new(700, 212), new(800, 212),
                [KrMachine.MachineID.DROVIK_VX_Tractor, KrMachine.MachineID.BR_A18_WheelExcavator, KrMachine.MachineID.Ostrin_R44_Roller]),
            _ => (new(-533, 568), new(-541, 700),
                [KrMachine.MachineID.CV_K88_Mixer, KrMachine.MachineID.BR_M60_MobileCrane, KrMachine.MachineID.Ostrin_E49_Excavator]),
        };
        var (road, foot) = Layout.Shared.Network.Nearest(from);
        Vector2 ahead = road.Line.Ahead(foot.Along);
        float way = MathF.Sign(Vector2.Dot(ahead, to - from));
        first = KrMachineManager.CurrentMachineID;
        foreach (KrMachine.MachineID id in machines)
            Show(id, road.PlaceAt(foot.Along, way * 1.7f, 0.1f), Turn.Look(ahead.At(0) * way));
    }

    private void Show(KrMachine.MachineID id, Vector3 place, Quaternion turn)
    {
        const float RoadSpeed = 30;
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, place);
        Step();
        KrMachine machine = SitIn(id);
        machine.SetObject(place, turn, SetObjectParams.None, ResetObjectType.SetPosition);
        KrVisualFxSystem.Instance.SetDaytime(Noon, instant: true);
        Pass(3);
        Picture($"{id} stands");
        Press(KeyCode.W);
        for (float t = 0; t < 7 && machine.CurrentSpeed < RoadSpeed; t += 0.1f) Pass(0.1f);
        Pass(0.5f);
        Release(KeyCode.W);
        Picture($"{id} drives");
        KrMachineManager.Instance.SwitchMachineInstant(KrMachineManager.Instance.GetMachine(first)!);
        KrMachineManager.Instance.UnloadMachine(id, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
        Step();
    }
}
