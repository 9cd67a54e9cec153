using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Whoever fills a loader's bucket in a heap and tips it into a truck keeps one view all the while: from behind, with his bucket in it.
/// </summary>
public sealed class SeesItsLoad : Journey
{
    private static readonly Vector3 heap = Yard.Middle + new Vector3(Yard.Field.West + 32, 0, Yard.Field.South + 38);

    private static readonly Vector3 truckAt = heap + new Vector3(-9, 0.1f, -1);

    private KrMachine loader = null!;
    private LoaderDriver driver = null!;
    private bool hasFilled, hasTipped;

    public override IEnumerable<string> Cases =>
        [nameof(Kobbin_S55_SkidSteerLoader), nameof(TREVA_W102_WheelLoader), nameof(Ostrin_B43_Backhoe)];

    public override bool IsLong => Case != nameof(Kobbin_S55_SkidSteerLoader);

    protected override void Play()
    {
        const float RunUp = 27, BeforeTheTruck = 13;
        TakeTheSeat();
        EarthJourney.Heap(heap, 2, GroundType.SOIL);
        KrBulkCargoComponent bed = Spawn(Ostrin_T66_Dumper6x4, truckAt, 90).GetInChildren<KrBulkCargoComponent>()!;
        loader = SitInCase();
        loader.SetObject(heap + new Vector3(0, 0.1f, -14), Quaternion.Identity, SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        Pass(1);
        driver = new LoaderDriver(loader, Watch);
        driver.TakeFrom(heap, 0);
        Vector3 over = bed.Middle - (loader.Length > 6 ? 1.8f : 1.1f) * Vector3.UnitZ; // its wheels don't touch the truck
        driver.Go(over - RunUp * Vector3.UnitZ, 0);
        driver.Go(over - BeforeTheTruck * Vector3.UnitZ, 0);
        Picture("drives");
        CheckView("drives");
        Vector3 goal = Camera.Main!.WorldToView(bed.Middle);
        bool isCovered = KrUIHUDController.Covers(new Vector2(goal.X, goal.Y) * Display.Size);
        Check(goal is { X: > 0.2f and < 0.8f, Y: > 0.3f and < 0.8f } && !isCovered, $"on its way the driver sees the truck ({goal})");
        driver.TipAt(over, 0, 1);
        Check(hasFilled && hasTipped && bed.FillState > 0, "the truck has a load");
    }

    private float Aside => Turn.Difference(Turn.ToEuler(loader.GetRotation()).Y, Turn.ToEuler(Camera.Main!.Transform.Rotation).Y);

    private void Watch()
    {
        Step();
        if (!hasFilled && driver.FillState > 0.6f)
        {
            hasFilled = true;
            CheckSight("fills");
        }
        else if (hasFilled && !hasTipped && driver.FillState < 0.5f)
        {
            hasTipped = true;
            CheckSight("tips");
        }
    }

    /// <summary>It used to swing aside and look down at each heap and truck.</summary>
    private void CheckView(string what)
    {
        const float MostAside = 20; // a skid loader is seen from beside its cab, and the view follows a turn with some delay
        float down = Turn.ToEuler(Camera.Main!.Transform.Rotation).X;
        Check(MathF.Abs(Aside) < MostAside, $"while it {what}, the driver looks ahead, not {Aside:0}° aside");
        Check(down is > 10 and < 40, $"while it {what}, the driver looks {down:0}° down");
    }

    private void CheckSight(string what)
    {
        Picture(what);
        CheckView(what);
        Vector3 seen = Camera.Main!.WorldToView(driver.BucketPosition);
        bool isInMiddle = seen is { X: > 0.2f and < 0.8f, Y: > 0.25f and < 0.75f };
        Check(isInMiddle, $"while it {what}, the bucket is in the middle of the picture ({seen})");
    }
}
