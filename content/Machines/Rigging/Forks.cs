namespace Kr.Content.Machines;

/// <summary>Forks that slide under cargo and carry it. The model marks the "Forks", the box around both.</summary>
internal static class Forks
{
    /// <summary>Cargo is offered when it lies at least so far over the forks, as a share of their length.</summary>
    private const float OffersFrom = 0.6f;

    /// <summary>Metres around the forks within which they make way for what they can slide under.</summary>
    private const float Around = 0.3f;

    public static KrCargoForkLiftComponent AddForks(this Rigging rig, uint uid)
    {
        (SceneObject carriage, Mark forks) = rig.Place("Forks");
        return AddForks(carriage, forks, uid);
    }

    public static KrCargoForkLiftComponent AddForks(SceneObject carriage, Mark forks, uint uid)
    {
        var root = new SceneObject("ForkRoot", carriage) { Layer = (int)KrLayer.ForkLiftCollision };
        root.Transform.LocalPosition = forks.Middle + new Vector3(0, forks.Size.Y / 2, -forks.Size.Z / 2);
        var middle = new Vector3(0, -forks.Size.Y / 2, forks.Size.Z / 2);
        BoxCollider solid = root.Add<BoxCollider>(box =>
        {
            box.Center = middle;
            box.Size = forks.Size;
        });
        KrForkLiftForkTrigger guard = AddGuard(root, middle, forks.Size, solid);
        KrCargoForkLiftComponent made = root.Add<KrCargoForkLiftComponent>(lift =>
        {
            lift.machineState = KrMachineState.Drive;
            lift.componentOrder = 60;
            lift.componentUID = uid;
            lift.forkTriggerComponent = guard;
        });
        var reach = new SceneObject("Reach", root);
        reach.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = new Vector3(0, 0.05f, forks.Size.Z * OffersFrom / 2);
            box.Size = new Vector3(forks.Size.X * 0.8f, 0.2f, forks.Size.Z * OffersFrom);
        });
        reach.Add<KrForkLiftTrigger>(trigger =>
        {
            trigger.machineState = KrMachineState.Drive;
            trigger.componentOrder = 62;
            trigger.forkLiftComponent = made;
        });
        return made;
    }

    private static KrForkLiftForkTrigger AddGuard(SceneObject root, Vector3 middle, Vector3 size, BoxCollider solid)
    {
        var zone = new SceneObject("Zone", root) { Layer = (int)KrLayer.ForkLiftTrigger };
        zone.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = middle;
            box.Size = size + new Vector3(Around);
        });
        return zone.Add<KrForkLiftForkTrigger>(guard =>
        {
            guard.machineState = KrMachineState.Drive;
            guard.componentOrder = 58;
            guard.forkCollider = solid;
        });
    }
}
