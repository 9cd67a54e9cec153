using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

// Small scenes without the game's menus, and machines in them.
public abstract partial class Journey
{
    /// <summary>The managers that machines need to drive and dig, and others by their type.</summary>
    protected static void BuildManagers(params Type[] others)
    {
        AllModels.Register();
        MainScene.Build([typeof(KrLayerManager), typeof(KrInputManager), typeof(KrTerrainManager), typeof(KrPositionManager),
            typeof(KrMachineManager), .. others]);
    }

    /// <summary>Plays until the managers are set up, and begins the game.</summary>
    protected void AwaitManagers()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        KrAdministration.CurrentState = KrAdministration.State.Game;
    }

    /// <summary>All models are baked from here on.</summary>
    protected void AwaitModels()
    {
        Models.Baking.Wait();
        Step();
    }

    /// <summary>Puts a new machine of the player's into the world.</summary>
    protected static KrMachine Spawn(KrMachine.MachineID id, Vector3 at, float heading = 0) => KrMachineManager.Instance.machineHandler
        .SpawnMachine(id, at, Turn.Euler(0, heading, 0), KrMachineExistence.Purchased, null, true)!.machineInstance!;

    /// <summary>Puts a new machine on the road past a yard, so many metres short of its gate.</summary>
    protected static KrMachine PutBefore(KrMachine.MachineID id, Parcel yard, float metres)
    {
        Vector3 place = yard.Road.PlaceAt(yard.Access.Along - metres, 1.65f, 0.1f);
        KrMachine machine = Spawn(id, place);
        Quaternion ahead = Turn.Look(yard.Road.Line.Ahead(yard.Access.Along).At(0));
        machine.SetObject(place, ahead, SetObjectParams.None, ResetObjectType.SetPosition);
        return machine;
    }

    /// <summary>Puts the player into a machine of a small scene.</summary>
    protected void TakeControl(KrMachine machine)
    {
        if (KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.DeactivateMachine();
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        Pass(1);
    }

    /// <summary>Takes a picture of a machine. Both places are in the machine's own frame, so that they follow it wherever it is.</summary>
    protected Shot PictureOf(KrMachine machine, string name, Vector3 eye, Vector3 target)
    {
        Transform main = machine.MainTransform!, camera = Camera.Main!.Transform;
        camera.Position = main.ToWorldPoint(eye);
        camera.LookAt(main.ToWorldPoint(target));
        return Picture(name);
    }
}
