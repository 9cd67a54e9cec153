/*
 * Drives a front loader into a heap, backs out, lifts the full shovel and tips it. Show scales the
 * heap to the machine, so that small and large loaders each meet one that suits them. Fill,
 * capacity, height and emptying are checked in the order of the work, for each stage needs the one
 * before.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Fills its shovel in a heap, lifts it and tips it out.</summary>
public sealed class LoadsItsShovel(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Metres to which the hinge of the shovel rises, and cubic metres.</summary>
    private static readonly Dictionary<KrMachine.MachineID, (float Lift, float Shovel)> promised = new()
    {
        [KrMachine.MachineID.Kobbin_S55_SkidSteerLoader] = (3, 0.5f),
        [KrMachine.MachineID.Kobbin_T59_CompactTrackLoader] = (3, 0.7f),
        [KrMachine.MachineID.Ostrin_B43_Backhoe] = (3.4f, 1.1f),
        [KrMachine.MachineID.TREVA_W32_CompactWheelLoader] = (3.4f, 1.2f),
        [KrMachine.MachineID.Dunmar_W31_WheelLoader] = (3.8f, 2.6f),
        [KrMachine.MachineID.Ostrin_W50_WheelLoader] = (4.2f, 4),
        [KrMachine.MachineID.BR_W46_WheelLoader] = (4.3f, 4.5f),
        [KrMachine.MachineID.TREVA_W102_WheelLoader] = (4.6f, 6),
    };

    protected override bool IsMeant => Machine.machineComponents.OfType<KrDiggingComponent>().Any(static part => part.isFrontLoader);

    protected override void Show(Camera camera)
    {
        var (lift, volume) = PromiseOf(Machine, promised);
        // Grows with the root of the lift: 4 m gives 1, and 3 m gives 0.87, which puts the heap at
        // 8 + 8.7 = 16.7 m.
        float size = MathF.Sqrt(lift / 4);
        SiteField.Put(Machine, 8, Rest);
        EarthJourney.Heap(SiteField.On(0, 8 + 10 * size), 1.9f * size, GroundType.SOIL);
        KrDiggingComponent shovel = Machine.machineComponents.OfType<KrDiggingComponent>().Single(static part => part.isFrontLoader);
        Press(KeyCode.DownArrow, 1);
        Hold(KeyCode.W, true);
        // Pushes on to 97% while the check below is content with more than 90%, so it passes even
        // if the loader stalls a little short.
        for (int i = 0; i < 600 && shovel.FillState < 0.97f; i++) Step();
        Hold(KeyCode.W, false);
        camera("5 loads", new(7, 2.6f, 6), new(0, 0.8f, 3));
        Check(shovel.FillState > 0.9f, $"its shovel is full, not {shovel.FillState:0%}");
        CheckFigure(volume, shovel.fillAmount, "its shovel");
        // Held while it backs out, before the shovel goes up; RightArrow tips it later.
        Hold(KeyCode.LeftArrow, true);
        Press(KeyCode.S, 3);
        Hold(KeyCode.LeftArrow, false);
        Press(KeyCode.UpArrow, 6);
        // From the shovel's own origin, not from its edge, down to the machine's position.
        float height = shovel.Transform.Position.Y - Machine.GetPosition().Y;
        camera("6 lifts", new(9, 3, 6), new(0, 2, 1.5f));
        CheckFigure(lift, height, "the height to which it lifts");
        Press(KeyCode.RightArrow, 5);
        // Less than 5% may stick in it.
        Check(shovel.FillState < 0.05f, $"it tips all out, not leaving {shovel.FillState:0%}");
    }
}
