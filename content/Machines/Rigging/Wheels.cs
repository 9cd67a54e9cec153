namespace Kr.Content.Machines;

/// <summary>Gives machines wheels to drive on, and the driver's controls.</summary>
internal static class Wheels
{
    /// <summary>
    /// Puts two wheels of the model on springs. Their name has a * in place of the side; they stand on the ground. `load` is what each
    /// carries in kN on a usual day: it gives way by `sag` metres under that.
    /// </summary>
    public static KrAxle AddAxle(this Rigging rig, string name, float load, float sag = 0.08f, float antiRoll = 0, float travel = 0.25f)
    {
        Transform left = rig[name.Replace("*", "Left")].Transform, right = rig[name.Replace("*", "Right")].Transform;
        KrAxle axle = KrAxle.Create(right.Parent!.Object, right.LocalPosition, right.LocalPosition.Y, load * rig.Heaviness, sag, travel);
        axle.leftShown = left;
        axle.rightShown = right;
        axle.antiRoll = antiRoll * rig.Heaviness;
        return axle;
    }

    /// <summary>Engine, gears and brakes on the machine's main body.</summary>
    public static KrVehicleController AddDrive(this Rigging rig, SceneObject main, Action<KrVehicleController> set)
    {
        main.Add<KrMachineInput>(input =>
        {
            input.machineState = KrMachineState.Drive;
            input.couplingState = KrCouplingState.PlayerControlled;
            input.componentOrder = 20;
            input.shuntingFactor = 1.5f;
            input.movementRate = 1.3f;
            input.autoCenterRate = 3; // whoever lets go wants to go straight on
        });
        main.Add<KrMachineAutoPilot>(pilot =>
        {
            pilot.machineState = KrMachineState.Drive;
            pilot.couplingState = KrCouplingState.AutoPilot;
            pilot.componentOrder = 20;
        });
        return main.Add<KrVehicleController>(drive =>
        {
            drive.machineState = KrMachineState.Active;
            drive.shuntingDeceleration = 1;
            drive.maxSidewaysAcceleration = 4.5f;
            set(drive);
            drive.peakRpmTorque *= rig.Heaviness;
        });
    }

    /// <summary>Wheels and brakes of a machine that is towed.</summary>
    public static KrVehicleController AddTowedWheels(this SceneObject main, params KrAxle[] axles)
    {
        main.Add<KrRemoteMachineInput>(remote =>
        {
            remote.machineState = KrMachineState.Drive;
            remote.componentOrder = 20;
            remote.enableBrakeInput = true;
        });
        return main.Add<KrVehicleController>(wheels =>
        {
            wheels.machineState = KrMachineState.Active;
            wheels.componentOrder = 25;
            wheels.peakRpmTorque = 0;
            wheels.axles = axles;
        });
    }
}
