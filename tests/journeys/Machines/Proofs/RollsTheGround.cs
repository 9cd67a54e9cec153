/*
 * Drives a roller over the field with rolling switched on, and measures the compacted lane by
 * counting samples across it, for comparison with the promised drum width.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Presses a lane of soil as wide as its drum.</summary>
public sealed class RollsTheGround(KrMachine machine, Action step) : Proof(machine, step)
{
    private const float Spacing = 0.1f;

    /// <summary>Metres from end to end of the drum.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.Quist_C11_Compactor] = 2.1f,
        [KrMachine.MachineID.Pelgar_C21_Compactor] = 2.3f,
        [KrMachine.MachineID.Ostrin_C56_Compactor] = 2.5f,
    };

    protected override bool IsMeant => Machine.GetInChildren<KrRollingComponent>();

    protected override void Show(Camera camera)
    {
        float width = PromiseOf(Machine, promised);
        SiteField.Put(Machine, 9, Rest);
        Machine.GetInChildren<KrRollingComponent>()!.ToggleRolling();
        Press(KeyCode.W, 8);
        camera("5 rolls", new(-6, 3.4f, 7), new(0, 0.4f, 2));
        // The line of samples crosses the lane 4 m north of where the machine was put, so the drum
        // has to pass it within the drive.
        Vector3 middle = SiteField.On(0, 13);
        // 41 samples reach 2 m to either side; 21 hits at 0.1 m make 2.1 m.
        int pressed = Enumerable.Range(-20, 41).Count(i => SiteField.Is(middle + new Vector3(i * Spacing, 0, 0),
            TerrainDataState.COMPACTED));
        CheckFigure(width, pressed * Spacing, "the width of its lane");
    }
}
