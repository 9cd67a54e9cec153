/*
 * Measures the reach and the bucket of an excavator against its data sheet, then digs until the
 * bucket is full. Show first stretches the arm with a DiggerDriver and takes the reach from House,
 * the part about which the arm swings. It then bites along a line from there and compares what the
 * ground lost with what the bucket holds. Wrong figures are only noted by CheckFigure, while a
 * failed Check ends the proof at once.
 */
using System.Numerics;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Stretches its arm along the ground, and fills its bucket.</summary>
public sealed class DigsAHole(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Metres from the middle to the teeth, and cubic metres.</summary>
    private static readonly Dictionary<KrMachine.MachineID, (float Reach, float Bucket)> promised = new()
    {
        [KrMachine.MachineID.Kobbin_E05_CompactExcavator] = (6, 0.3f),
        [KrMachine.MachineID.Dunmar_E34_Excavator] = (10, 1.8f),
        [KrMachine.MachineID.BR_E36_Excavator] = (12, 2),
        [KrMachine.MachineID.Ostrin_E49_Excavator] = (11, 2.4f),
        [KrMachine.MachineID.BR_E56_Excavator] = (12, 3.4f),
        [KrMachine.MachineID.Dunmar_M16_WheelExcavator] = (8.5f, 0.8f),
        [KrMachine.MachineID.BR_A18_WheelExcavator] = (9, 1),
        [KrMachine.MachineID.Ostrin_M18_WheelExcavator] = (10, 1.3f),
        [KrMachine.MachineID.Ostrin_B43_Backhoe] = (6.5f, 0.5f),
    };

    /// <summary>
    /// Front shovels are left to LoadsItsShovel; a backhoe stands in the tables of both proofs.
    /// </summary>
    protected override bool IsMeant => Machine.machineComponents.OfType<KrDiggingComponent>().Any(static part => !part.isFrontLoader);

    protected override void Show(Camera camera)
    {
        SiteField.Put(Machine, 12, Rest);
        Press(KeyCode.Tab, 0.05f);
        for (int i = 0; i < 1200 && Machine.currentMachineState != KrMachineState.Function1; i++) Step();
        Check(Machine.currentMachineState == KrMachineState.Function1, "it stands and works");
        Rest(0.5f);
        var (reach, volume) = PromiseOf(Machine, promised);
        var driver = new DiggerDriver(Machine, Step);
        KrDiggingComponent bucket = Machine.machineComponents.OfType<KrDiggingComponent>().Single(static part => !part.isFrontLoader);
        // The digging arm of a backhoe must point the other way before it reaches out.
        if (Machine.data.machineClass == KrMachine.MachineClass.Backhoe) driver.Swing(180);
        // Asks for 4 m more than promised, so that the arm stretches to its own limit and not just
        // to the promised figure.
        driver.Reach(reach + 4, reach * 0.7f, -20, 10); // over its own legs
        driver.Reach(reach + 4, 0.7f, -35, 14);
        driver.Reach(reach + 4, 0.7f, -35, 4); // the bucket, when the boom was quicker
        // The tooth farthest out counts, measured level and without its height.
        float stretched = bucket.earthCheckPoints.Max(tooth => FromMiddle(bucket.Transform.ToWorldPoint(tooth)));
        camera("5 reaches", new(11, 3, 4), new(0, 1, 3.5f));
        CheckFigure(reach, stretched, "its reach");
        // Here fillAmount is what the bucket can hold; CurrentFillAmount is what lies in it.
        CheckFigure(volume, bucket.fillAmount, "its bucket");

        Vector3 ahead = Vector3.Normalize((bucket.Transform.Position - House.Position) with { Y = 0 });
        // Well within reach: for a reach of 10 m the first bite is 7.2 m from the middle.
        Vector3 place = House.Position + ahead * (reach * 0.72f);
        double before = Ground;
        int bites = 0;
        // Each bite starts 0.3 m nearer than the last, so the fourth is 0.9 m closer in. It stops
        // at 90% or after seven.
        for (; bites < 7 && bucket.FillState < 0.9f; bites++) driver.Bite(place - ahead * (bites * 0.3f), 0.3f);
        camera("6 digs", new(9, 4.5f, 9), new(0, 0.8f, 4));
        Check(bucket.FillState > 0.9f, $"its bucket is full after {bites} bites, not {bucket.FillState:0%}");
        double dug = before - Ground;
        Figures.Add($"{dug:0.00} m³ in {bites} bites");
        // A bucket with 2 m³ in it needs more than 1.6 m³ gone from the ground.
        Check(dug > bucket.CurrentFillAmount * 0.8f, $"the ground lacks what is in the bucket ({dug} and {bucket.CurrentFillAmount})");
    }

    private Transform House => (Machine.Object.GetAllInChildren<KrMovementComponent>()
        .Single(static part => part.Name is "House" or "Kingpost")).Transform;

    private float FromMiddle(Vector3 place) => new Vector2(place.X - House.Position.X, place.Z - House.Position.Z).Length();

    private static double Ground => SiteField.Volume;
}
