namespace Kr.Content.Machines;

/// <summary>Lets tractors tow semitrailers. Both models mark the place with a part "Coupling" on their chassis.</summary>
internal static class Couplings
{
    /// <summary>The plate of a tractor. It notices trailers whose kingpin is within a metre.</summary>
    public static void AddPlate(this Rigging rig, SceneObject chassis)
    {
        KrMachineCouplingActive plate = Add<KrMachineCouplingActive>(rig["Coupling"], chassis, new(1.6f, 1, 2),
            KrMachineCoupling.KrCouplingPosition.Rear);
        plate.AddLock();
        plate.Object.Add<KrMachineCouplingTrigger>(t =>
        {
            t.machineState = KrMachineState.Always;
            t.correspondingCoupling = plate;
        });
    }

    /// <summary>The kingpin of a semitrailer, and the legs on which it stands alone.</summary>
    public static void AddKingpin(this Rigging rig, SceneObject chassis)
    {
        rig.AddBareKingpin(chassis);
        chassis.Add<LandingLegs>(legs =>
        {
            legs.machineState = KrMachineState.Always;
            legs.componentOrder = 28;
            legs.Set(rig["LandingLegLeft"].Transform, rig["LandingLegRight"].Transform);
        });
    }

    /// <summary>The kingpin of a semitrailer whose legs are parts of their own.</summary>
    public static void AddBareKingpin(this Rigging rig, SceneObject chassis) =>
        Add<KrMachineCouplingPassive>(rig["Coupling"], chassis, new(0.3f), KrMachineCoupling.KrCouplingPosition.Front);

    private static T Add<T>(SceneObject place, SceneObject chassis, Vector3 reach, KrMachineCoupling.KrCouplingPosition position)
        where T : KrMachineCoupling, new()
    {
        place.Layer = (int)KrLayer.Coupling;
        place.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = reach;
        });
        return place.Add<T>(coupling =>
        {
            coupling.machineState = KrMachineState.Always;
            coupling.componentUID = 1;
            coupling.correspondigRigidbody = chassis.Get<Body>();
            coupling.couplingType = KrMachineCoupling.KrCouplingType.Tractor;
            coupling.couplingPosition = position;
        });
    }
}
