/*
 * Works one lane of the field with three machines in turn, each on the ground the last one left.
 * Begin prepares managers and scenes, Play loads the game scene and waits for the field, and Push,
 * Roll and Rip do the work in an order that matters. Take swaps the machine, so only the newest
 * one exists. The results are pictures, plus the printed balance in Push.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// In the yard's field a dozer pushes a heap together, a compactor rolls a lane flat, and the dozer's ripper breaks it up again.
/// </summary>
public sealed class ShapesTheGround : Journey
{
    private const double Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    /// <summary>
    /// The machine now at work; Take destroys it before spawning the next.
    /// </summary>
    private KrMachine machine = null!;

    protected override void Begin()
    {
        BuildManagers();
        AllScenes.Register();
    }

    protected override void Play()
    {
        SceneLoad load = Scenes.Load(AllScenes.Game, additive: false);
        // The conditions are tested from left to right, so the site is looked up only once the
        // scene has loaded. Single would throw if there were no site or more than one.
        Until(() => load.IsOver && KrManagerBase.AllManagersInitialized && Scenes.FindAll<KrTerrainSite>().Single().IsReady,
            "the field is there");
        KrAdministration.CurrentState = KrAdministration.State.Game;
        FreeCamera.Create(field, field + Vector3.UnitZ);
        Pass(2);
        Push();
        Roll();
        Rip();
    }

    private void Push()
    {
        Take(KrMachine.MachineID.Ostrin_Z80_Dozer, new(25, 0, 6));
        AwaitModels();
        // Read before the blade goes down, so that the soil it picks up counts as moved.
        double before = Earth();
        KrFlattenComponent blade = machine.GetInChildren<KrFlattenComponent>()!;
        PictureOf(machine, "before", new(-8, 4.5f, 11), new(0, 0.8f, 2));
        Hold(KeyCode.DownArrow, 3);
        Press(KeyCode.W);
        for (int i = 1; i <= 4; i++)
        {
            Pass(4);
            // The figure called lost is negative when earth is missing: 100 before, 99.5 in the
            // ground and 0.4 carried print as -0.1.
            Console.WriteLine($"{machine.GetPosition() - field} {machine.CurrentSpeed:0.00} km/h, "
                + $"load {blade.Load:0.00}, carries {blade.Carried:0.000}, lost {Earth() + blade.Carried - before:0.0000}");
            PictureOf(machine, $"pushes {i}", new(-8, 4.5f, 11), new(0, 0.8f, 2));
        }
        Release(KeyCode.W);
        PictureOf(machine, "heap", new(5, 2.6f, 9.5f), new(0, 0.6f, 4));
        // UpArrow is held as long as DownArrow was, so the blade is up before the dozer backs over
        // its lane.
        Hold(KeyCode.UpArrow, 3);
        Hold(KeyCode.S, 5);
        PictureOf(machine, "lane", new(-6, 5, -8), new(0, 0, 12));
    }

    /// <summary>Along the dozer's track, with one drum's width of it left as it was.</summary>
    private void Roll()
    {
        Take(KrMachine.MachineID.Quist_C11_Compactor, new(24.2f, 0, 4));
        AwaitModels();
        // This is a toggle: it relies on a newly spawned compactor not rolling yet.
        machine.GetInChildren<KrRollingComponent>()!.ToggleRolling();
        Hold(KeyCode.W, 5);
        PictureOf(machine, "rolls", new(5, 3.5f, 8), new(0, 0.5f, -2));
        Hold(KeyCode.S, 5);
        PictureOf(machine, "rolled", new(-3, 4, 0), new(1, 0, 8));
    }

    private void Rip()
    {
        Take(KrMachine.MachineID.Ostrin_Z80_Dozer, new(24.2f, 0, 5));
        machine.GetInChildren<KrRipComponent>()!.ToggleRipper();
        // Gives the ripper time to move before the dozer drives off.
        Pass(4);
        Hold(KeyCode.W, 7);
        PictureOf(machine, "ripped", new(-5, 3, -9), new(0, 0, -3));
    }

    private void Take(KrMachine.MachineID id, Vector3 place)
    {
        // On the first call there is no machine yet and nothing is destroyed.
        if (machine) machine.Object.Destroy();
        machine = Spawn(id, field + place);
        TakeControl(machine);
    }

    private static double Earth() => KrTerrainManager.terrainGridIds.Sum(static id => Volume(KrTerrainManager.terrainGrid[id]!)) * Texel;

    /// <summary>
    /// The grid holds one layer per cell, and further layers hang on it as a chain. All are added
    /// up until the chain ends, so earth lying in an overlying layer is counted too.
    /// </summary>
    private static double Volume(KrTerrain cell)
    {
        double sum = 0;
        for (KrTerrain? layer = cell; layer; layer = layer.overlyingTerrain) sum += layer.Volume;
        return sum;
    }
}
