using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Work with earth.
public sealed partial class PlaysByHand
{
    private static Vector3 SizeOf(KrConditionTerrainBase task) =>
        task.markerPoints.Aggregate(Vector3.Max) - task.markerPoints.Aggregate(Vector3.Min);

    /// <summary>On a street, a machine comes from one side of the hole. A backhoe digs behind itself.</summary>
    private static bool DigsToTheRight(KrMachine digger, Vector3 hole)
    {
        Vector3 at = Mission!.Transform.ToLocalPoint(digger.GetPosition());
        if (digger.data.machineClass != KrMachine.MachineClass.Backhoe) return at.X < hole.X;
        return Mission.Transform.ToLocalPoint(digger.GetPosition() + digger.MainTransform!.Forward).X < at.X;
    }

    /// <summary>An excavator stands before the hole, or in the street beside it, and lays the earth down behind itself.</summary>
    private void Dig(KrConditionDigging hole)
    {
        const int MostBuckets = 60;
        KrMachine digger = Take(hole.rank switch
        {
            KrMachineCategoryRank.Rank1 => Kobbin_E05_CompactExcavator,
            KrMachineCategoryRank.Rank2 => Ostrin_B43_Backhoe,
            KrMachineCategoryRank.Rank3 => Dunmar_E34_Excavator,
            _ => BR_E56_Excavator,
        });
        Vector3 middle = MiddleOf(hole), size = SizeOf(hole);
        float away = new DiggerDriver(digger, Step).Range * 0.62f;
        Vector3 towards = !IsOnRoad ? Vector3.UnitZ : DigsToTheRight(digger, middle) ? Vector3.UnitX : -Vector3.UnitX;
        Vector3 stand = middle - towards * MathF.Max(away, Vector3.Dot(size, Vector3.Abs(towards)) / 2 + away * 0.45f);
        GoOnto(stand.X, stand.Z);
        Vector3 aside = Vector3.Cross(Vector3.UnitY, towards);
        if (!HasRoom(stand + aside * away * 0.85f)) aside = -aside;
        Vector3 heap = stand + aside * away * 0.85f - towards * away * 0.3f;
        See("at the hole");
        DigUntil(() => !IsOn(hole), OnSite(heap.X, heap.Z), MostBuckets);
    }

    /// <summary>An arm can swing there: no wall, tree or stall is in the way, though maybe the digger's own counterweight.</summary>
    private static bool HasRoom(Vector3 place)
    {
        const float Height = 2.2f, Radius = 1.6f;
        var things = new List<Collider>();
        Physics.OverlapSphere(OnSite(place.X, place.Z) + new Vector3(0, Height, 0), Radius, things, triggers: TriggerQuery.Ignore);
        return things.TrueForAll(static thing => thing.GetInParents<KrMachine>() == Machine);
    }

    /// <summary>The largest, or what a young company gets.</summary>
    private static KrMachine.MachineID Tipper => CanHave(Torrick_Ridge_Sundrel_Dumper) ? Torrick_Ridge_Sundrel_Dumper
        : Ostrin_T66_Dumper6x4;

    /// <summary>A truck is filled below a chute, comes back, and tips.</summary>
    private void Fill(KrConditionUnloadBulk task)
    {
        const int MostLoads = 3;
        string chute = task.targetGroundType.ToString();
        for (int load = 0; IsOn(task); load++)
        {
            Check(load < MostLoads, $"{MostLoads} loads are enough, not for {task.Progress:0.00} of it");
            Take(Tipper);
            BringTo(task.sourceLocationID);
            FillBelow(chute, task.sourceLocationID);
            BringTo(Mission!.location!);
            TipOrTryAgain(task, load);
            Pass(1);
            Console.WriteLine($"load {load + 1}: {(IsOn(task) ? task.Progress : 1):0.00} of the filling");
        }
    }

    private void FillBelow(string chute, string plant)
    {
        Vector3 mouth = ComeBefore(chute, plant);
        var tipper = new TipperDriver(Machine, Step);
        Check(tipper.Fill(mouth, Degrees(Layout.Shared[plant].Inwards)), $"the bed is full of {chute}, not {tipper.FillState:0.00}");
        See("below the chute");
    }

    /// <summary>From the stands at one side of a plant along its front to the lane of a chute.</summary>
    private Vector3 ComeBefore(string chute, string plant)
    {
        const float Before = 24, Front = 5, Bend = 11;
        const int MostTries = 3;
        Parcel yard = Layout.Shared[plant];
        Vector3 mouth = AllPlaces.Get(plant).Chutes.First(one => one.Label == chute).Mouth;
        for (int i = 1; ; i++)
            try
            {
                float stand = Vector2.Dot(Machine.GetPosition().OnMap() - yard.At(0, 0), Line.Right(yard.Inwards));
                Follow(yard.At(stand - 2, Front + 4), yard.At(stand - Bend, Front), yard.At(mouth.X + Bend, Front),
                    yard.At(mouth.X, mouth.Z - Before));
                break;
            }
            catch (JourneyException fault) when (i < MostTries)
            {
                LetGoOfAll();
                Console.WriteLine($"on the way to {chute}: {fault.Message}");
                LookFromAbove($"stuck {i} before {chute}");
                BringTo(plant); // something is in the way: once more from the stand
            }
        new YardDriver(Machine, Step).TurnTo(Degrees(yard.Inwards));
        return OnYard(plant, mouth);
    }

    /// <summary>Something may have been in the truck's way: then it comes once more.</summary>
    private void TipOrTryAgain(KrConditionUnloadBulk task, int load)
    {
        const int MostTries = 3;
        for (int i = 1; ; i++)
            try
            {
                Tip(task, load);
                return;
            }
            catch (JourneyException fault) when (i < MostTries)
            {
                LetGoOfAll();
                Console.WriteLine($"on the way to the heap: {fault.Message}");
                LookFromAbove($"stuck {i} before the heap");
                BringTo(Mission!.location!);
            }
    }

    /// <summary>
    /// Backs up to the area and drives on while the heap grows. A shallow bed is entered as far as its load has to reach.
    /// </summary>
    /// <param name="load">Each comes down beside the one before.</param>
    private void Tip(KrConditionUnloadBulk task, int load)
    {
        const float Shallow = 0.6f, OverTheEdge = 1.3f;
        float aside = load switch { 0 => 0, 1 => 0.25f, _ => -0.25f };
        Vector3 middle = MiddleOf(task), size = SizeOf(task);
        Vector3 place = task.Transform.ToWorldPoint(middle);
        bool isShallow = Mission!.Transform.Position.Y - KrTerrainManager.GetTerrainHeightAtPosition(place) < Shallow;
        if (!IsOnRoad)
        {
            float ahead = isShallow ? middle.Z + size.Z * 0.2f : middle.Z - size.Z / 2 + OverTheEdge, right = middle.X + size.X * aside;
            TurnIn(right, 180);
            TipAt(OnSite(right, ahead), Inwards + 180);
            return;
        }
        float side = Mission.Transform.ToLocalPoint(Machine.GetPosition()).X > middle.X ? 1 : -1;
        float into = isShallow ? size.X * (0.35f * load - 0.3f) : size.X / 2 - OverTheEdge;
        if (isShallow) aside = 0; // the heap of the load before is in the way
        TipAt(OnSite(middle.X + side * into, middle.Z + size.Z * aside), Inwards + 90 * side);
    }

    private void TipAt(Vector3 place, float heading)
    {
        var tipper = new TipperDriver(Machine, Step);
        tipper.TurnTo(heading);
        bool isDone = tipper.Tip(place, heading) || !Task<KrConditionUnloadBulk>();
        if (!isDone)
        {
            Vector3 wanted = Mission!.Transform.ToLocalPoint(place), at = Mission.Transform.ToLocalPoint(Machine.GetPosition());
            Check(false, $"the load is tipped at {wanted:0.0}, not {tipper.FillState:0.00} of it left at {at:0.0}");
        }
        See("tipped");
    }

    /// <summary>Half of the site's width.</summary>
    private static float Wide => Mission!.site!.xLength / 2f;

    private void Push<T>() where T : KrConditionTerrainBase
    {
        Take(BR_Z36_Dozer);
        Begin(Task<T>()!);
        PushAll<T>();
    }

    private void Rip(KrConditionTerrainBase field)
    {
        Take(BR_Z36_Dozer);
        Begin(field);
        RipAll();
    }

    private void Roll(KrConditionTerrainBase field)
    {
        Take(Pelgar_C21_Compactor);
        Begin(field);
        RollAll();
    }

    /// <summary>To the end of the area that is nearer: through the gate in the middle of the front, where there is one.</summary>
    private void Begin(KrConditionTerrainBase field)
    {
        const float Before = 3, Inside = 5;
        Vector3 middle = MiddleOf(field), size = SizeOf(field);
        if (size.X < size.Z) GoOnto(middle.X, middle.Z - size.Z / 2 - Before);
        else
        {
            float side = Mission!.Transform.ToLocalPoint(Machine.GetPosition()).X < middle.X ? -1 : 1;
            if (!IsOnRoad) GoOnto(0, Inside - Deep);
            if (IsOnRoad || Machine.driveType == KrMachineDriveType.Track) GoOnto(middle.X + side * (size.X / 2 + Before), middle.Z);
            else new YardDriver(Machine, Step).TurnTo(Inwards - 90 * side);
        }
        See("at the field");
    }
}
