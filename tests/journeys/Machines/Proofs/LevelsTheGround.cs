/*
 * Drives a blade through untouched ground and measures the strip it leaves. Show checks the width
 * of the blade, lowers it, drives about 14 m and then samples the height of the ground behind the
 * blade. Edge gives the way along z, and Aside spreads the samples across the strip by the
 * promised width.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Takes the top off a strip of ground with its blade and leaves it level.</summary>
public sealed class LevelsTheGround(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Metres from end to end of the blade.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.TREVA_Z20_Dozer] = 3,
        [KrMachine.MachineID.BR_Z36_Dozer] = 3.4f,
        [KrMachine.MachineID.Ostrin_Z80_Dozer] = 4,
        [KrMachine.MachineID.TREVA_G85_MotorGrader] = 3.7f,
        [KrMachine.MachineID.Ostrin_G14_MotorGrader] = 4.3f,
    };

    /// <summary>The plain edge of a shovel, or of a small excavator's blade, only smooths what lies loose.</summary>
    protected override bool IsMeant => Machine.machineComponents.OfType<KrFlattenComponent>().Any(static blade => blade.holdsLevel);

    protected override void Show(Camera camera)
    {
        float width = PromiseOf(Machine, promised);
        SiteField.Put(Machine, 9, Rest, SiteField.Untouched);
        KrFlattenComponent blade = Machine.GetInChildren<KrFlattenComponent>()!;
        // Turning the blade doesn't change its length, but a slanted one would cut a narrower
        // strip.
        if (Machine.data.machineClass == KrMachine.MachineClass.MotorGrader) StraightenBlade();
        CheckFigure(width, Vector3.Distance(blade.points[0], blade.points[^1]), "its blade");
        Press(KeyCode.DownArrow, 4);
        Hold(KeyCode.W, true);
        float from = Edge(blade);
        // Ends 14 m on, or after 1500 steps if it gets stuck; the check below asks for more than
        // 12 m.
        for (int i = 0; i < 1500 && Edge(blade) < from + 14; i++) Step();
        camera("5 levels", new(-7, 4, 9), new(0, 0.4f, 2.5f));
        Hold(KeyCode.W, false);
        Rest(1);
        float done = Edge(blade) - from;
        Check(done > 12, $"it gets on with its blade in the ground ({done} m)");
        // Eight rows of five points, from 3 to 9.3 m behind the start line. Point 13 is in row 2
        // and column 1: z is from + 3 + 1.8, one step aside.
        float[] floor = [.. Enumerable.Range(0, 40).Select(i => SiteField.HeightAt(
            Machine.GetPosition() with { Z = from + 3 + i / 5 * 0.9f } + Aside(i % 5 - 2)))];
        // Untouched ground counts as height 0, so the mean height with its sign turned is the
        // depth of the cut.
        float deep = -floor.Average(), uneven = floor.Max() - floor.Min();
        Figures.Add($"cuts {deep * 100:0} cm, level to {uneven * 100:0.0} cm");
        Check(deep > 0.04f, $"it takes the top off, not {deep} m");
        Check(uneven < 0.08f, $"the strip lies between {floor.Min()} and {floor.Max()} m");
        Press(KeyCode.UpArrow, 2);
    }

    /// <summary>
    /// Two steps are 0.34 of the width: for a 4 m blade the samples stay within 1.36 m of the
    /// middle, clear of its ends.
    /// </summary>
    private Vector3 Aside(int step) => new(step * 0.17f * promised[Machine.data.machineID], 0, 0);

    private static float Edge(KrFlattenComponent blade) => blade.Transform.Position.Z;

    /// <summary>
    /// Steers by the yaw of the circle with its sign turned: at 30 degrees it gives -30, at 0 the
    /// blade is straight.
    /// </summary>
    private void StraightenBlade() => Move(12, new Control(KeyCode.E, KeyCode.Q,
        () => Wrapped(-Turn.ToEuler(Part("Circle").Transform.LocalRotation).Y)));
}
