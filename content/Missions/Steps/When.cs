using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Situations in which a player may want a hint. Places are on the site.</summary>
internal static class When
{
    /// <summary>The player sits in another machine.</summary>
    public static Situation Outside(KrMachine.MachineID machine) => _ => KrMachineManager.CurrentMachineID != machine;

    /// <summary>The machine is ready to drive, and not to work.</summary>
    public static Situation Drives(KrMachine.MachineID machine) =>
        _ => Find(machine) is { } found && found && found.currentMachineState == KrMachineState.Drive;

    /// <summary>The machine is farther away than that.</summary>
    public static Situation Far(KrMachine.MachineID machine, Vector2 place, float metres) =>
        task => Find(machine) is { } found && found && Distance(found.GetPosition(), OnSite(task, place)) > metres;

    /// <summary>The bucket, bed or drum holds at least this share.</summary>
    public static Situation Filled(KrMachine.MachineID machine, float share, int part = -1) =>
        _ => FindHolder(machine, part) is { } holder && holder.FillState >= share;

    /// <summary>A part of the machine is farther away than that.</summary>
    public static Situation Aside(KrMachine.MachineID machine, int part, Vector2 place, float metres) =>
        task => FindPart(machine, part) is { } found && Distance(found.Transform.Position, OnSite(task, place)) > metres;

    /// <summary>A part of the machine is farther away than that from what another one carries.</summary>
    public static Situation Aside(KrMachine.MachineID machine, int part, KrMachine.MachineID truck, float metres) =>
        _ => FindPart(machine, part) is { } found && FindHolder(truck, -1) is Component bed
            && Distance(found.Transform.Position, bed.Transform.Position) > metres;

    /// <summary>A part of the machine is higher over the ground below it.</summary>
    public static Situation Raised(KrMachine.MachineID machine, int part, float metres) =>
        _ => FindPart(machine, part) is { } found && HeightOver(found.Transform.Position) > metres;

    public static Situation Not(Situation other) => task => !other(task);

    public static Situation All(params Situation[] all) => task => Array.TrueForAll(all, one => one(task));

    private static KrMachine? Find(KrMachine.MachineID machine) => KrMachineManager.Instance.GetMachine(machine);

    private static KrMachineComponent? FindPart(KrMachine.MachineID machine, int part) =>
        Find(machine) is { } found && found ? found.GetMachineComponent((uint)part) : null;

    private static IKrFillState? FindHolder(KrMachine.MachineID machine, int part)
    {
        if (part >= 0) return FindPart(machine, part) as IKrFillState;
        return Find(machine) is { } found && found && found.fillStateProvider.Length > 0 ? found.fillStateProvider[0] : null;
    }

    private static Vector3 OnSite(KrMissionCondition task, Vector2 place) => task.Transform.ToWorldPoint(new(place.X, 0, place.Y));

    private static float Distance(Vector3 one, Vector3 other) => Vector2.Distance(new(one.X, one.Z), new(other.X, other.Z));

    private static float HeightOver(Vector3 place) => place.Y - KrTerrainManager.GetTerrainHeightAtPosition(place);
}
