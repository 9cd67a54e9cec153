/*
 * Builds ground, walls and four simplified machines in code for the driving tests. Tractor,
 * Semitrailer, Excavator and Dumper pass their dimensions and a build step to Make, which puts the
 * parts into a template, creates an instance from it and initialises it. Within a build step the
 * order counts: AddBody comes first, because couplings and joints look the body up on the chassis.
 * Tests then steer through Pedals, which writes the controller's input channels, and read the
 * outcome through BodyOf and SpeedOf.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>Ground of any shape, and plain machines that drive on it.</summary>
public abstract class DrivingFixture : MachinesFixture
{
    /// <summary>
    /// World height of the ground's zero line. Ground, Wall and Make add it themselves, so their
    /// callers give heights relative to the ground, while a position read from a body still
    /// contains it.
    /// </summary>
    protected const float Height = 10;

    /// <summary>Cells of 25 m to both sides of x = 0, from one z to another.</summary>
    protected static void Ground(int from, int to, Func<float, float, float>? height = null, KrLayer layer = KrLayer.Default)
    {
        // 51 points span 50 gaps, so they lie 0.5 m apart, and the last row of a cell falls on the
        // first row of its neighbour, which leaves no step between cells.
        const int PerEdge = 51;
        // Four cells across cover x from -50 to 50 m; z runs from 25 times "from" to 25 times
        // "to".
        for (int x = -2; x < 2; x++)
            for (int z = from; z < to; z++)
            {
                var heights = new float[PerEdge * PerEdge];
                // Points are stored row by row, x running fastest. For i = 52 the remainder and
                // the quotient are both 1, so the function is asked 0.5 m along x and z from the
                // cell's corner. Without a function the array keeps its zeros and the ground is
                // flat.
                for (int i = 0; height is not null && i < heights.Length; i++)
                    heights[i] = height((x + i % PerEdge / (PerEdge - 1f)) * 25, (z + i / PerEdge / (PerEdge - 1f)) * 25);
                var cell = new SceneObject("ground") { Layer = (int)layer };
                cell.Transform.Position = new(x * 25, Height, z * 25);
                cell.Add<GroundCollider>().SetHeights(heights);
            }
    }

    protected static void Wall(Vector3 at, Vector3 size)
    {
        var wall = new SceneObject("wall");
        // "at" is the middle of the underside: the box is centred on its object and is therefore
        // raised by half its height. A kerb 0.15 high reaches from 10 to 10.15.
        wall.Transform.Position = at + new Vector3(0, Height + size.Y / 2, 0);
        wall.Add<BoxCollider>(box => box.Size = size);
    }

    private static T Make<T>(KrMachine.MachineID id, KrMachineDriveType drive, Vector3 at, Quaternion? turn, Vector3 size,
        Action<T, SceneObject> build)
        where T : KrMachine, new()
    {
        // The parts are made inside the template's factory, and the machine's fields are set in
        // the callback of Add. The trigger and the chassis therefore have to exist before the
        // machine component is added.
        var template = new Template(id.ToString(), () =>
        {
            var root = new SceneObject(id.ToString());
            var chassis = new SceneObject("chassis", root) { Layer = (int)KrLayer.M_Body };
            BoxCollider trigger = new SceneObject("trigger", chassis).Add<BoxCollider>(box =>
            {
                box.IsTrigger = true;
                box.Size = size;
                box.Center = new(0, 1.5f, 0);
            });
            root.Add<T>(machine =>
            {
                machine.data.machineID = id;
                machine.driveType = drive;
                machine.machineTrigger = trigger;
                build(machine, chassis);
            });
            return root;
        });
        T made = template.Create(at + new Vector3(0, Height, 0), turn).Get<T>()!;
        // Callers get a machine that is already initialised.
        made.Init();
        return made;
    }

    /// <summary>
    /// The two points are easily swapped: "center" is the centre of mass, "middle" the centre of
    /// the collision box. Mass is in tonnes, so forces elsewhere are in kN.
    /// </summary>
    protected static Body AddBody(SceneObject chassis, float mass, Vector3 center, Vector3 size, Vector3 middle)
    {
        chassis.Add<BoxCollider>(box =>
        {
            box.Size = size;
            box.Center = middle;
        });
        return chassis.Add<Body>(body =>
        {
            body.Mass = mass;
            body.CenterOfMass = center;
        });
    }

    /// <summary>Three axles, nine tonnes, 500 hp. Its front axle is at z = 0.</summary>
    protected static KrVehicle Tractor(Vector3 at, Quaternion? turn = null, float plate = 13) =>
        Make<KrVehicle>(KrMachine.MachineID.DROVIK_VX_Tractor, KrMachineDriveType.Wheel, at, turn, new(2.5f, 3, 7), (_, chassis) =>
        {
            // The frame's box reaches from z = -5.5 to 0.9 and starts 0.6 m above the ground,
            // which leaves the wheels to carry the machine.
            AddBody(chassis, 9, new(0, 1, -1.6f), new(2.4f, 0.5f, 6.4f), new(0, 0.85f, -2.3f));
            chassis.Add<BoxCollider>(cab =>
            {
                cab.Size = new(2.4f, 2, 2.2f);
                cab.Center = new(0, 2, 0.3f);
            });
            // Weight per wheel in kN, with "plate" as the tonnes resting on the coupling: (9 + 13)
            // * 9.81 / 6 is about 36, and without a trailer about 14.7. A tractor that drives
            // alone should get plate 0, or its wheels are set up for a load that is missing.
            float load = (9 + plate) * 9.81f / 6;
            chassis.Add<KrVehicleController>(c =>
            {
                c.machineState = KrMachineState.Active;
                c.axles =
                [
                    KrAxle.Create(chassis, new(1.03f, 0.52f, 0), 0.52f, load),
                    KrAxle.Create(chassis, new(0.93f, 0.52f, -3.3f), 0.52f, load),
                    KrAxle.Create(chassis, new(0.93f, 0.52f, -4.65f), 0.52f, load),
                ];
                // The front axle steers and both rear axles drive.
                c.axles[0].isSteered = c.axles[1].isDriven = c.axles[2].isDriven = true;
                foreach (KrAxle axle in c.axles) axle.antiRoll = 200;
                c.peakRpmTorque = 2500;
                c.idleRpm = 550;
                c.peakRpm = 1100;
                c.maxRpm = 1900;
                c.launchRpm = 900;
                c.firstGear = 30;
                c.topGear = 2.9f;
                c.converterGain = 0;
            });
            AddInput(chassis);
            // The plate sits between the rear axles at the same height, 1.22, as the trailer's
            // pin. As that pin is at the trailer's origin, a trailer fits when it stands 3.855 m
            // behind the tractor's origin.
            KrMachineCouplingActive plateHalf = AddCoupling<KrMachineCouplingActive>(chassis, new(0, 1.22f, -3.855f), 101);
            plateHalf.Object.Add<KrMachineCouplingTrigger>(t =>
            {
                t.machineState = KrMachineState.Always;
                t.correspondingCoupling = plateHalf;
            });
        });

    /// <summary>Three axles behind a kingpin at z = 0; 31 tonnes.</summary>
    protected static KrTrailer Semitrailer(Vector3 at, Quaternion? turn = null) =>
        Make<KrTrailer>(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe, KrMachineDriveType.Wheel, at, turn, new(2.5f, 3, 9),
            (_, chassis) =>
            {
                AddBody(chassis, 31, new(0, 1.8f, -3.9f), new(2.4f, 2, 8.6f), new(0, 2.5f, -3.3f));
                chassis.Add<KrVehicleController>(c =>
                {
                    c.machineState = KrMachineState.Active;
                    // Without torque and without driven axles this controller just lets the
                    // trailer roll and brake.
                    c.peakRpmTorque = 0;
                    // The axles are set up for 18 of the 31 tonnes. The other 13 rest on the
                    // kingpin and match the default plate of Tractor.
                    c.axles = [.. new[] { -4.35f, -5.66f,
                        -6.97f }.Select(z => KrAxle.Create(chassis, new(1.02f, 0.53f, z), 0.53f, 18 * 9.81f / 6))];
                    foreach (KrAxle axle in c.axles) axle.antiRoll = 500;
                });
                chassis.Add<KrRemoteMachineInput>(r =>
                {
                    r.machineState = KrMachineState.Drive;
                    r.componentOrder = 20;
                    r.enableBrakeInput = true;
                });
                AddCoupling<KrMachineCouplingPassive>(chassis, new(0, 1.22f, 0), 102);
            });

    /// <summary>49 tonnes on tracks, 0.3 m of it below the ground's line. All of its body is one box.</summary>
    protected static KrVehicle Excavator(Vector3 at, Quaternion? turn = null) =>
        Make<KrVehicle>(KrMachine.MachineID.Ostrin_E49_Excavator, KrMachineDriveType.Track, at, turn, new(3.4f, 3.5f, 5), (_, chassis) =>
        {
            AddBody(chassis, 49, new(0, 1.3f, -0.3f), new(3, 2, 4.6f), new(0, 1.8f, 0));
            // Unlike the pedals' input in AddInput, this one stays enabled, so whoever sets the
            // lever values directly has to switch it off first.
            chassis.Add<KrTrackInput>(input =>
            {
                input.machineState = KrMachineState.Drive;
                input.componentOrder = 20;
            });
            chassis.Add<KrTrackController>(c =>
            {
                c.machineState = KrMachineState.Drive;
                c.hydraulicConvertFactor = 40;
                c.maxAngularVelocitySqrMag = 0.3f;
                // One of eight wheels, each taking an eighth of the weight, about 60 kN. The
                // wheel's centre is as high as its radius, so it touches the ground line.
                KrAxle Pair(float z) => KrAxle.Create(chassis, new(1.35f, 0.5f, z), 0.5f, 49 * 9.81f / 8, sag: 0.03f, travel: 0.1f);
                KrAxle[] pairs = [Pair(1.8f), Pair(0.6f), Pair(-0.6f), Pair(-1.8f)];
                // Number 0 is the foremost wheel and 3 the rearmost on both sides; the steering
                // angles of the tracks depend on this order.
                c.LeftTrack0 = pairs[0].left;
                c.LeftTrack1 = pairs[1].left;
                c.LeftTrack2 = pairs[2].left;
                c.LeftTrack3 = pairs[3].left;
                c.RightTrack0 = pairs[0].right;
                c.RightTrack1 = pairs[1].right;
                c.RightTrack2 = pairs[2].right;
                c.RightTrack3 = pairs[3].right;
            });
        });

    /// <summary>An articulated truck of 36 tonnes: the hinge is 1 m ahead of the rear body's origin.</summary>
    protected static KrVehicle Dumper(Vector3 at, Quaternion? turn = null) =>
        Make<KrVehicle>(KrMachine.MachineID.Velk_A40_ArticulatedTruck, KrMachineDriveType.Articulated, at, turn, new(3, 3.5f, 10),
            (machine, rear) =>
            {
                AddBody(rear, 22, new(0, 1.5f, -2), new(2.8f, 1.5f, 5), new(0, 1.9f, -2.2f));
                var front = new SceneObject("front", rear) { Layer = (int)KrLayer.M_Body };
                // Positions in the front part count from the hinge, so its axle at z = 2 is 3 m
                // ahead of the rear body's origin.
                front.Transform.LocalPosition = new(0, 0, 1);
                AddBody(front, 14, new(0, 1.3f, 2), new(2.8f, 1.5f, 4), new(0, 1.9f, 2.6f));
                KrVehicleController main = rear.Add<KrVehicleController>(c =>
                {
                    c.machineState = KrMachineState.Active;
                    // Four rear wheels at 55 kN and two front wheels at 70 make 360 kN, close to
                    // the 353 kN that 36 tonnes weigh.
                    c.axles = [KrAxle.Create(rear, new(1.2f, 0.88f, -1.5f), 0.88f, 55),
                        KrAxle.Create(rear, new(1.2f, 0.88f, -3.3f), 0.88f, 55)];
                    foreach (KrAxle axle in c.axles)
                    {
                        axle.isDriven = true;
                        axle.antiRoll = 200;
                    }
                    c.peakRpmTorque = 2400;
                    c.firstGear = 60;
                    c.topGear = 11;
                    c.gears = 6;
                    c.maxSpeed = 55;
                    c.maxSteerAngle = 42;
                });
                // The truck has a second controller in its front part, so the main one is named
                // explicitly. BodyOf and SpeedOf therefore refer to the rear body.
                machine.machineController = main;
                AddInput(rear);
                rear.Add<KrMachineAutoPilot>(pilot =>
                {
                    pilot.machineState = KrMachineState.Drive;
                    pilot.couplingState = KrCouplingState.AutoPilot;
                    pilot.componentOrder = 20;
                });
                // Both joints share the anchor and the upright axis, about which the truck bends;
                // the angular X drive works on that bend. The callback runs last and can override
                // what is set here. The rear body must exist by now, as it is looked up here.
                ConfigurableJoint Joint(Action<ConfigurableJoint> set) => front.Add<ConfigurableJoint>(j =>
                {
                    j.Anchor = new(0, 1, 0);
                    j.Axis = Vector3.UnitY;
                    j.SecondaryAxis = Vector3.UnitZ;
                    j.ConnectedBody = rear.Get<Body>();
                    j.AngularXMotion = JointMotion.Free;
                    j.AngularXDrive = new(4000, 1000, 300);
                    set(j);
                });
                machine.articulatedJoint = front.Add<KrArticulatedComponent>(a =>
                {
                    a.machineState = KrMachineState.Active;
                    a.frontJoint = Joint(j =>
                    {
                        j.AngularYMotion = JointMotion.Limited;
                        j.AngularYLimit = new(12);
                    });
                    // With its movements and turns set free this joint holds nothing in place and
                    // acts through its drive alone, while the front joint also limits the turn
                    // about its Y axis.
                    a.backJoint = Joint(j =>
                    {
                        j.XMotion = JointMotion.Free;
                        j.YMotion = JointMotion.Free;
                        j.ZMotion = JointMotion.Free;
                        j.AngularYMotion = JointMotion.Free;
                        j.AngularZMotion = JointMotion.Free;
                    });
                });
                // The controller is stored in the articulated component, which therefore has to be
                // created first. It refers back to the main controller.
                machine.articulatedJoint.articulatedFront = front.Add<KrArticulatedController>(c =>
                {
                    c.machineState = KrMachineState.Active;
                    c.vehicleController = main;
                    c.componentOrder = 30;
                    c.axles = [KrAxle.Create(front, new(1.2f, 0.88f, 2), 0.88f, 70)];
                });
            });

    /// <summary>Switched off: most tests press the pedals themselves.</summary>
    private static void AddInput(SceneObject chassis) =>
        chassis.Add<KrMachineInput>(input =>
        {
            input.machineState = KrMachineState.Drive;
            input.componentOrder = 20;
            // If it were enabled, it would write the same channels as Pedals.
            input.Enabled = false;
        });

    private static T AddCoupling<T>(SceneObject chassis, Vector3 at, uint uid) where T : KrMachineCoupling, new()
    {
        var place = new SceneObject("coupling", chassis);
        place.Transform.LocalPosition = at;
        place.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new(0.6f);
        });
        return place.Add<T>(c =>
        {
            c.machineState = KrMachineState.Always;
            c.componentUID = uid;
            // The body is looked up here, so AddBody must have been called on this chassis before.
            c.correspondigRigidbody = chassis.Get<Body>();
        });
    }

    /// <summary>
    /// Takes values from -1 to 1 and stores them in ten-thousandths, so 0.5 becomes 5000. They stay
    /// until something writes them again, and leaving out "steer" or "gear" sets the middle and
    /// Drive.
    /// </summary>
    protected static void Pedals(KrMachine machine, float throttle, float brake, float steer = 0, int gear = KrVehicleData.GearDrive)
    {
        KrVehicleData data = machine.machineController!.data;
        data[KrInputChannel.Throttle] = (int)(throttle * 10000);
        data[KrInputChannel.Brake] = (int)(brake * 10000);
        data[KrInputChannel.Steer] = (int)(steer * 10000);
        data[KrInputChannel.AutomaticGear] = gear;
    }

    protected static Body BodyOf(KrMachine machine) => machine.machineController!.Get<Body>()!;

    /// <summary>km/h.</summary>
    protected static float SpeedOf(KrMachine machine) => machine.machineController!.Speed * 3.6f;
}
