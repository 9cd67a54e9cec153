/*
 * Rigs a mobile crane: BuildTemplate makes one Rigging, and the helpers add bodies, movements, the
 * drive and views to it before Finish turns it into a vehicle. The movements hang on one another,
 * from the turning superstructure through the tipping boom to its sliding sections, so AddBoom
 * needs the house that is made before it. Parts are addressed by name, and the names used in
 * different methods must agree.
 */
using Kr.Content.Sounds;
using Kr.Localization;

namespace Kr.Content.Machines;

// How mobile cranes stand on four outriggers while their booms reach out. Masses and forces are those of one of 36 tonnes.
internal abstract partial class MobileCrane
{
    private const float UsualTonnes = 36;

    private const float BeamWay = 1.75f, JackWay = 0.92f;

    /// <summary>Of the cargo that it lifts.</summary>
    protected virtual KrMachineCategoryRank Ranks =>
        KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3;

    /// <summary>As far as one section of the boom slides out of the other.</summary>
    private float SectionWay => (float)(Design.Boom * 0.73);

    /// <summary>From where all of it is seen on the road, for a crane of usual length.</summary>
    private float Length => (float)(Design.Boom / 9.6);

    /// <summary>
    /// Drops the fraction, so 30.9 becomes 30. Only the first job counts, so Row.Jobs must hold at
    /// least one.
    /// </summary>
    private int Height => (int)Row.Jobs[0].workingHeight;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Crane;

    internal override EngineKind? Engine => EngineSounds.Crane;

    internal override string Horn => "horn_air";

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 20);
        AddWheels(rig, chassis);
        KrMovementComponent[] legs =
        [
            Outrigger(rig, "FrontLeft", 10), Outrigger(rig, "FrontRight", 12), Outrigger(rig, "RearLeft", 14),
            Outrigger(rig, "RearRight", 16),
        ];
        Outriggers.StandTogether(legs);

        rig.AddSluggishBody("Superstructure", 9, 75 * rig.Heaviness);
        KrMovementComponent house = rig.Swings("Superstructure", 20, part =>
        {
            part.Swing();
            part.maxSpeed = 0.3f;
            part.speedIncrease = 0.15f;
            part.retractionStateThreshold = 0.02f; // the boom lies beside the cab, not over the next lane
        });
        AddBoom(rig, house);
        AddLooks(rig, chassis);
        return rig.Finish<KrVehicle>(KrMachineDriveType.Wheel, chassis, machine =>
        {
            machine.hasStabilizer = true;
            machine.checkAreaAbove = true;
            // Ends at the last section, as AddBoom names them from 1: with three sections that is
            // BoomSection3.
            machine.transformChains = rig.Chain("Superstructure", "Boom", $"BoomSection{Design.Sections}");
        });
    }

    private void AddWheels(Rigging rig, SceneObject chassis)
    {
        const float OnAllWheels = 180;
        double[] axles = Design.Under.Axles;
        // The totals are shared evenly: three axles get 60 and 500 each, two get 90 and 750.
        // Wheels are named from 1, so index 0 takes Wheel*1.
        KrAxle[] all = [.. axles.Select((_, i) => rig.AddAxle($"Wheel*{i + 1}", OnAllWheels / axles.Length, 0.08f, 1500f / axles.Length))];
        for (int i = 0; i < all.Length; i++)
        {
            // Steered holds indices from 0, unlike the wheel names. An axle that isn't steered is
            // driven, so none does both or neither.
            all[i].isSteered = Design.Under.Steered.Contains(i);
            all[i].isDriven = !all[i].isSteered;
        }
        rig.AddDrive(chassis, drive =>
        {
            drive.axles = all;
            drive.idleRpm = 600;
            drive.launchRpm = 1000;
            drive.peakRpm = 1100;
            drive.maxRpm = 1900;
            drive.peakRpmTorque = 3600;
            drive.firstGear = 52;
            drive.topGear = 6;
            drive.reverseGear = 48;
            drive.gears = 10;
            drive.maxSpeed = 80;
            drive.maxSteerAngle = 38;
        });
    }

    /// <summary>
    /// Makes both part names from the corner: FrontLeft gives OutriggerFrontLeft and JackFrontLeft.
    /// </summary>
    private static KrMovementComponent Outrigger(Rigging rig, string corner, uint uid) =>
        rig.AddOutrigger(("Outrigger" + corner, BeamWay, 0.35f), ("Jack" + corner, JackWay, 0.2f), uid);

    /// <summary>Each section slides in the one before it, all at the same time.</summary>
    private void AddBoom(Rigging rig, KrMovementComponent house)
    {
        rig.AddBody("Boom", KrLayer.M_CompIgnore, 3.6f);
        KrMovementComponent boom = rig.Tips("Boom", 30, 0, 80, part =>
        {
            part.Boom();
            part.maxSpeed = 0.14f;
            part.speedIncrease = 0.1f;
        });
        var sections = new KrMovementComponent[Design.Sections];
        for (int i = 0; i < Design.Sections; i++)
        {
            string name = $"BoomSection{i + 1}";
            // Each section is lighter than the one before: 0.9, 0.75, 0.6, and 30, 25, 20 before
            // scaling. Both figures run down to zero at i = 6, so the formula serves six sections
            // at most.
            rig.AddSluggishBody(name, 0.9f - i * 0.15f, (30 - i * 5) * rig.Heaviness);
            sections[i] = rig.Slides(name, (uint)(40 + i), Vector3.UnitZ, SectionWay, part =>
            {
                part.Stick();
                // Speed grows with the way, so a longer boom needs no more time at full speed to
                // slide out.
                part.maxSpeed = 0.05f * SectionWay * rig.Size;
                part.speedIncrease = part.maxSpeed;
                part.limitLerpRange = 0.05f;
            });
        }
        boom.GoesFirst(0.06f, sections); // it must clear the cab before it grows longer
        rig.AddHook(new Hooks.Winch(Ranks, Height: Height, Longest: Height), 50, boom, leaning: boom.Object);
        rig.ComesGentlyTo(house);
        KrAutoInputComponent folding = rig.AddFolding("Superstructure", [.. sections], KrText.foldCrane, house, boom);
        // Looks for the hook under the root, so AddHook has to come first.
        folding.hook = rig.Root.GetInChildren<KrHookMovementComponent>();
    }

    private void AddLooks(Rigging rig, SceneObject chassis)
    {
        rig.AddViews(chassis, 13 * Length, hasRearWindow: false);
        // Grows with the square root only: a boom of 14.4 makes Length 1.5, which puts the road
        // view at 19.5 but this one at about 25.7, not 31.5.
        rig.LookAtLift(21 * MathF.Sqrt(Length), fromSide: 40, tilt: 28);
        rig.LookAroundLift("BoomView", 20);
        rig.LookOut(KrMachineState.Function1, chassis, "CraneDriver", tilt: 0);
        rig.LookAtHook(8, aside: 110);
    }
}
