namespace Kr.Content.Machines;

/// <summary>Joins the two bodies of a machine that steers by bending.</summary>
internal static class Articulation
{
    /// <summary>
    /// The front body hangs below the rear one with its origin on the hinge's axis. It may lean to the side by `lean` degrees, so that all
    /// wheels stay on the ground. `strength` is the steering rams' in kN m. The model marks the "Hinge".
    /// </summary>
    public static KrArticulatedComponent AddHinge(this Rigging rig, KrVehicleController drive, float lean, float strength,
        params KrAxle[] axles)
    {
        (SceneObject front, Mark hingeMark) = rig.Place("Hinge");
        float height = hingeMark.Middle.Y;
        strength *= rig.Heaviness;
        KrArticulatedController wheels = front.Add<KrArticulatedController>(c =>
        {
            c.machineState = KrMachineState.Active;
            c.componentOrder = 27;
            c.vehicleController = drive;
            c.axles = axles;
        });
        KrArticulatedComponent made = front.Add<KrArticulatedComponent>(hinge =>
        {
            hinge.machineState = KrMachineState.Active;
            hinge.componentOrder = 26;
            hinge.articulatedFront = wheels;
            hinge.frontJoint = Joint(front, drive, height, strength);
            hinge.frontJoint.AngularXMotion = JointMotion.Limited;
            hinge.frontJoint.AngularYMotion = JointMotion.Limited;
            hinge.frontJoint.LowAngularXLimit = new(-drive.maxSteerAngle - 3);
            hinge.frontJoint.HighAngularXLimit = new(drive.maxSteerAngle + 3);
            hinge.frontJoint.AngularYLimit = new(lean);
            hinge.backJoint = Joint(front, drive, height, strength);
            hinge.backJoint.XMotion = hinge.backJoint.YMotion = hinge.backJoint.ZMotion = JointMotion.Free;
            hinge.backJoint.AngularXMotion = hinge.backJoint.AngularYMotion = hinge.backJoint.AngularZMotion = JointMotion.Free;
        });
        Hoses.AddHosesOverHinge(made, drive.Object, height, rig.Size);
        return made;
    }

    private static ConfigurableJoint Joint(SceneObject front, KrVehicleController drive, float height, float strength) =>
        front.Add<ConfigurableJoint>(joint =>
        {
            joint.ConnectedBody = drive.Get<Body>();
            joint.Anchor = new(0, height, 0);
            joint.Axis = Vector3.UnitY;
            joint.SecondaryAxis = Vector3.UnitZ;
            joint.AngularXDrive = new(strength * 40, strength * 6, strength / 2);
        });
}
