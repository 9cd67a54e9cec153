using Kr.Content.Sounds;

namespace Kr.Content.Machines;

/// <summary>
/// Cars, which only take the player from place to place. x = 0 is the middle between their axles. Parts: Body with the driver; wheels
/// WheelFrontLeft to WheelRearRight. The model marks "Weight" and "View".
/// </summary>
internal abstract class RoadCar : MachineDefinition
{
    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Civil;

    public override float SpeedAfterThreeSeconds => 28;

    internal override string Horn => "horn_small";

    /// <summary>How its engine, gears and brakes are.</summary>
    protected abstract void Tune(KrVehicleController drive);

    /// <summary>Metres by which the springs give way under the car, of the ten centimetres that they have.</summary>
    protected virtual float Sag => 0.05f;

    internal override SceneObject BuildTemplate()
    {
        const float Gravity = 9.81f, SpringTravel = 0.1f;
        var rig = new Rigging(this, 1, Row.Tonnes);
        SceneObject body = rig["Body"];
        rig.AddBody("Body", KrLayer.M_Body, Row.Tonnes);
        float load = Row.Tonnes * Gravity / 4;
        KrAxle front = rig.AddAxle("WheelFront*", load, Sag, antiRoll: load * 5, SpringTravel);
        KrAxle rear = rig.AddAxle("WheelRear*", load, Sag, antiRoll: load * 4, SpringTravel);
        front.isSteered = true;
        front.isDriven = rear.isDriven = true;
        rig.AddDrive(body, drive =>
        {
            drive.axles = [front, rear];
            drive.idleRpm = Engine!.Idle;
            drive.launchRpm = 1200;
            drive.peakRpm = 1700;
            drive.maxRpm = Cockpits.TopRpm - 100;
            drive.converterGain = 0.6f;
            drive.shiftTime = 0.15f;
            drive.steerLerpFactor = 3;
            Tune(drive);
        });
        AddExtras(rig, front, rear);
        rig.AddViews(body, usual: 6);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, body);
    }

    /// <summary>What this car has besides wheels and engine.</summary>
    protected virtual void AddExtras(Rigging rig, KrAxle front, KrAxle rear) { }

    /// <summary>Closes the body above both wheels of an axle: one would see through it past them.</summary>
    /// <param name="at">The axle's middle.</param>
    /// <param name="radius">Of the wheel arch.</param>
    /// <param name="inside">How far the walls beside the wheels stand from the car's middle.</param>
    /// <param name="outside">The body's side.</param>
    protected static void WheelHouses(Form f, Flat at, double radius, double inside, double outside)
    {
        const double Sheet = 0.01;
        if (f.Coarse) return;
        Flat[] arch = Contour.Arc(at.X, at.Y, radius, 172, 8, 12);
        f.Use(Paints.Plastic)
            .BothSides(() => f.Side(inside, outside, 0, Contour.Sheet(Sheet, arch)).Side(inside, inside + Sheet, 0, arch));
    }

    /// <summary>Four wheels of one form on each side.</summary>
    protected static void AddWheels(Model model, Part body, double axle, double radius, double aside, Func<bool, Form> make)
    {
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
        {
            Form wheel = make(sign < 0);
            model.Add("WheelFront" + side, body, (axle, radius, sign * aside), wheel, spins: true);
            model.Add("WheelRear" + side, body, (-axle, radius, sign * aside), wheel, spins: true);
        }
    }
}
