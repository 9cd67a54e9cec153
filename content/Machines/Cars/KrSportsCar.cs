/*
 * Sets what the sports car is in the catalogue and how it drives, while the other half of the
 * class shapes it. The values override those of RoadCar: engine, sag, tuning and the extra air
 * component.
 */
using Kr.Content.Machines;
using Kr.Content.Sounds;

[assembly: Machine<KrSportsCar>]

namespace Kr.Content.Machines;

/// <summary>The Marnock Swift. The air presses it to the road, the faster the harder.</summary>
internal sealed partial class KrSportsCar : RoadCar
{
    private static readonly EngineKind engine = new("swift", 8, 800, 1.5, 1400, 0.5, 0.5, 17, 0.15, 71);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SportsCar, KrMachine.ManufacturerID.Marnock, "Swift")
    {
        Stage = KrEVOStage.EVO3,
        Level = 20,
        Price = 900_000,
        Tonnes = 1.6f,
        Jobs = [Job(KrMachineCategory.None, KrMachineCategoryRank.Rank1)],
    };

    internal override EngineKind? Engine => engine;

    protected override float Sag => 0.035f;

    /// <summary>
    /// Seven gears run from 9 down to 1.7, and reverse is as short as first.
    /// </summary>
    protected override void Tune(KrVehicleController drive)
    {
        drive.peakRpmTorque = 2500;
        drive.launchPull = 0.85f;
        drive.firstGear = 9;
        drive.topGear = 1.7f;
        drive.reverseGear = 9;
        drive.gears = 7;
        drive.maxSpeed = 190;
        drive.maxSteerAngle = 32;
        drive.maxSidewaysAcceleration = 7;
        drive.brakeDeceleration = 9;
    }

    /// <summary>
    /// Needs the spot "Wing" that the model sets down; rename both together. The component is given
    /// the Drive state, and its downforce coefficient is more than seven times its drag.
    /// </summary>
    protected override void AddExtras(Rigging rig, KrAxle front, KrAxle rear) => rig.AddAt("Wing").Add<KrAeroSurfaceComponent>(air =>
    {
        air.machineState = KrMachineState.Drive;
        air.dragCoefficient = 0.12f;
        air.downforceCoefficient = 0.9f;
    });
}
