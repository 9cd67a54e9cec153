using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Whoever backs up in a narrow street until his tail is at a house sees his machine, and never the inside of a wall.</summary>
public sealed class BacksUpBetweenHouses : Journey
{
    /// <summary>Metres between the places that are tried along a street, and how many of them are driven.</summary>
    private const float Apart = 9;

    private const int Places = 3;

    /// <summary>Metres from the middle of a street within which a house makes it narrow.</summary>
    private const float Narrow = 11;

    /// <summary>Metres between tail and house at the beginning, and seconds for which the machine backs up and then turns out.</summary>
    private const float Gap = 3.5f, BacksUp = 5, DrivesOut = 5;

    /// <summary>
    /// Metres from the camera to what it looks at, at least, and the same as a share of a small machine's size: nearer, it fills the view.
    /// </summary>
    private const float Nearest = 4, NearestShare = 0.3f;

    /// <summary>Of what a machine shows in the open, so much has to be seen.</summary>
    private const float Enough = 0.7f;

    /// <summary>Seconds after which a thing that came back into the picture may fade again: sooner, it would flicker.</summary>
    private const float Calm = 1;

    /// <summary>Metres around the machine within which things may fade.</summary>
    private const float Near = 50;

    private static readonly string[] streets = ["Church Lane", "Saddler Lane", "Chandler Street", "Glovers' Row"];

    /// <summary>Degrees between the street's way across and the machine.</summary>
    private static readonly float[] turns = [0, 35, -50];

    private readonly List<string> faults = [];

    public override IEnumerable<string> Cases =>
        ["Ostrin_T66_Mixer_8x6", "DROVIK_VS_D31_DumperCrane", "BR_M60_MobileCrane", "Kobbin_E05_CompactExcavator"];

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeatInOpenCountry();
        var id = Enum.Parse<KrMachine.MachineID>(Case);
        Parcel home = Layout.Shared["HomebaseEVO1"];
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, home.Stands[1].At(home.Level + 0.1f));
        KrMachine machine = SitIn(id);
        foreach (string name in streets) BackUpIn(machine, Layout.Shared.Network.Roads.First(road => road.Name == name));
        Check(faults.Count == 0, $"the driver sees his machine, but {string.Join("; ", faults)}");
    }

    private void BackUpIn(KrMachine machine, Roadway road)
    {
        int driven = 0;
        for (float along = 30; along < road.Line.Length - 30 && driven < Places; along += Apart)
        {
            if (road.IsInJunction(along, 12)) continue;
            Vector3 middle = road.PlaceAt(along, 0, 0.1f);
            Vector2 right = Line.Right(road.Line.Ahead(along));
            if (Vector3.Distance(machine.GetPosition(), middle) > 60)
            {
                Put(machine, middle, Turn.Look(right.At(0)));
                Pass(2);
            }
            int side = driven % 2 == 0 ? 1 : -1;
            Vector3 back = (right * side).At(0);
            if (!Physics.Linecast(middle + 2 * Vector3.UnitY, middle + back * Narrow + 2 * Vector3.UnitY, out RayHit wall,
                KrLayerManager.CameraPositionCollision, TriggerQuery.Ignore) || wall.Collider.Bounds.Size.Y < 5) continue;
            Quaternion turn = Turn.Look(-back) * Turn.Euler(0, turns[driven], 0);
            float tail = -machine.MachineBounds[2].Z;
            Put(machine, middle + back * wall.Distance - Vector3.Transform(-Vector3.UnitZ, turn) * (MathF.Abs(tail) + Gap), turn);
            BackUp(machine, $"{road.Name} {++driven}");
        }
        Check(driven > 0, $"{road.Name} is narrow somewhere");
    }

    private void BackUp(KrMachine machine, string where)
    {
        Pass(1.5f);
        Drive(machine, where + " back", BacksUp, KeyCode.S);
        if (where.EndsWith('1') && ShareSeen(machine) is < Enough and var seen) faults.Add($"only {seen:0%} of it is seen in {where}");
        Drive(machine, where + " out", DrivesOut, KeyCode.W, KeyCode.D);
    }

    private void Drive(KrMachine machine, string where, float seconds, params KeyCode[] keys)
    {
        string? fault = null;
        MeshRenderer[] things = [.. Scenes.FindAll<MeshRenderer>().Where(thing =>
            Vector3.Distance(thing.Transform.Position, machine.GetPosition()) < Near)];
        var cameBack = new Dictionary<MeshRenderer, double>();
        HashSet<MeshRenderer> faded = [.. things.Where(static thing => thing.Shown < 1)];
        Array.ForEach(keys, Press);
        for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end; Step())
        {
            foreach (MeshRenderer thing in things)
                if (thing.Shown >= 1 && faded.Remove(thing)) cameBack[thing] = Clock.UnscaledNow;
                else if (thing.Shown < 1 && faded.Add(thing) && Clock.UnscaledNow < cameBack.GetValueOrDefault(thing, -Calm) + Calm)
                    faults.Add($"{thing.Mesh?.Name} flickers in {where}");
            if (fault is not null || FindFault(machine) is not { } found) continue;
            fault = $"{found} in {where}";
            Picture(where + " fault");
        }
        Array.ForEach(keys, Release);
        Picture(where);
        Console.WriteLine($"{where}: {machine.MainTransform!.ToLocalPoint(Camera.Main!.Transform.Position):0.0} {fault}");
        if (fault is not null) faults.Add(fault);
    }

    private static string? FindFault(KrMachine machine)
    {
        BoxCollider box = machine.machineTrigger!;
        Vector3 middle = box.Transform.ToWorldPoint(box.Center), eye = Camera.Main!.Transform.Position;
        middle.Y = MathF.Max(middle.Y, machine.GetPosition().Y + 2.5f);
        float away = Vector3.Distance(eye, middle);
        return away < MathF.Min(Nearest, box.Size.Length() * NearestShare) ? $"the camera is {away:0.0} m away" : null;
    }

    private static void Put(KrMachine machine, Vector3 place, Quaternion turn) =>
        machine.SetObject(place, turn, SetObjectParams.Reset, ResetObjectType.SetPosition);
}
