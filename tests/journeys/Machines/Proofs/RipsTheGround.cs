/*
 * Lowers the ripper on untouched ground, drives forward, counts the torn places across the track
 * behind the teeth, and lifts the ripper again.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Tears the ground open with the teeth behind it.</summary>
public sealed class RipsTheGround(KrMachine machine, Action step) : Proof(machine, step)
{
    protected override bool IsMeant => Machine.GetInChildren<KrRipComponent>();

    protected override void Show(Camera camera)
    {
        SiteField.Put(Machine, 12, Rest, SiteField.Untouched);
        KrRipComponent ripper = Machine.GetInChildren<KrRipComponent>()!;
        Press(KeyCode.F, 3);
        Press(KeyCode.W, 7);
        camera("7 rips", new(-6, 4, -10), new(0, 0.2f, -4));
        Vector3 tip = ripper.Transform.ToWorldPoint(ripper.ripPosition);
        // Takes 51 samples 0.1 m apart, from 2.5 m on one side of the tip to 2.5 m on the other, 2
        // m behind it; 12 hits are noted as 1.2 m.
        int torn = Enumerable.Range(-25, 51).Count(i => SiteField.Is(tip + new Vector3(i * 0.1f, 0, -2), TerrainDataState.RIPPED));
        Figures.Add($"{ripper.numberOfSpikes} teeth tear {torn * 0.1f:0.0} m");
        Check(torn >= ripper.numberOfSpikes, $"{ripper.numberOfSpikes} teeth leave their furrows ({torn})");
        Press(KeyCode.R, 3);
    }
}
