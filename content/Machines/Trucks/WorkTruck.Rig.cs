using Kr.Content.Sounds;

namespace Kr.Content.Machines;

// How trucks with a body of their own drive. Masses and forces are those of one of 12 tonnes.
internal abstract partial class WorkTruck
{
    protected const float UsualTonnes = 12;

    /// <summary>Tonnes of the bare chassis with its cab.</summary>
    protected virtual float ChassisTonnes => 8;

    protected virtual float TopSpeed => 80;

    /// <summary>Metres from which the view round about shows all of the truck. The one from behind finds its own.</summary>
    protected virtual float RoundView => Design.FrameEnd < -7 ? 11 : 10;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Dumper;

    internal override EngineKind? Engine => EngineSounds.Truck;

    internal override string Horn => "horn_air";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, ChassisTonnes);
        AddDrive(rig, chassis);
        RigBody(rig);
        rig.LookAtTool();
        rig.AddViews(chassis, RoundView, hasRearWindow: false);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis, machine =>
        {
            SetMachine(machine);
            machine.transformChains = ReachOf(rig);
        });
    }

    private void AddDrive(Rigging rig, SceneObject chassis)
    {
        var (frontLoad, rearLoad) = WheelLoads;
        KrAxle front = rig.AddAxle("WheelFront*", frontLoad, Sag * 1.6f, 250);
        front.isSteered = true;
        front.isDriven = Design.PullsWithAll;
        KrAxle[] rear = [.. Design.Axles.Select((_, i) => rig.AddAxle($"WheelRear*{i + 1}", rearLoad, Sag, 350))];
        for (int i = 0; i < rear.Length; i++)
        {
            rear[i].isSteered = i < Design.Steered;
            rear[i].isDriven = !rear[i].isSteered;
        }
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = [front, .. rear];
            drive.partsHeaps = true;
            drive.idleRpm = 550;
            drive.launchRpm = 900;
            drive.peakRpm = 1100;
            drive.maxRpm = 1900;
            drive.peakRpmTorque = 1900;
            drive.firstGear = 34;
            drive.topGear = 3.4f;
            drive.reverseGear = 34;
            drive.gears = 8;
            drive.converterGain = 0;
            drive.maxSpeed = TopSpeed;
            drive.maxSteerAngle = 42;
            Tune(drive);
        });
    }

    /// <summary>
    /// kN on each wheel on a usual day. The more axles share the weight, the less each carries; those that steer stand under the cab.
    /// </summary>
    protected virtual (float Front, float Rear) WheelLoads => Design.Axles.Length switch
    {
        1 => (30, 42),
        2 => (30, 28),
        3 => (21, 17),
        _ => (17, 14),
    };

    /// <summary>Metres by which the rear springs give way under that; those in front are softer.</summary>
    protected virtual float Sag => 0.05f;

    /// <summary>Changes what its engine and gears do.</summary>
    protected virtual void Tune(KrVehicleController drive) { }

    /// <summary>Makes what the truck carries work.</summary>
    protected abstract void RigBody(Rigging rig);

    /// <summary>The arm of a truck that has one.</summary>
    protected virtual KrTransformChain[] ReachOf(Rigging rig) => [];

    protected virtual void SetMachine(KrVehicle machine) { }
}
