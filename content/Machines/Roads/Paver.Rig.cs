/*
 * Turns the paver's model into a working machine. BuildTemplate gives the named parts bodies and
 * joints, then hands them to one road tool, which links the hopper's fill, the folding sides, the
 * screed, the wings and the auger. The part names must match those that BuildModel adds, and the
 * tool comes after the parts because it refers to them.
 */
using Kr.Content.Sounds;
using Kr.Roads;

namespace Kr.Content.Machines;

// How pavers lay a lane. Masses and forces are those of one of 12 tonnes.
internal abstract partial class Paver
{
    private const float UsualTonnes = 12;

    /// <summary>Cubic metres. All pavers hold the same, for a road uses up a share of the hopper.</summary>
    internal const float HopperVolume = 8;

    /// <summary>Degrees by which the hopper's sides lie down under a full load.</summary>
    private const float OpenSide = 24;

    /// <summary>Metres by which the screed goes down to work.</summary>
    private const float ScreedWay = 0.22f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.AsphaltPaver;

    public override float SpeedAfterThreeSeconds => 4;

    internal override EngineKind? Engine => EngineSounds.Roller;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 10);
        KrTrackController tracks = rig.AddTracks(chassis, contact: 0.9f);
        tracks.normalSpeed = 10;
        // Each number given to a moving part or tool of this rig is used once; a new part needs
        // one that is still free.
        KrMovementComponent[] sides = [AddSide(rig, "HopperLeft", 30), AddSide(rig, "HopperRight", 31)];
        SceneObject hopper = rig.AddHopper(40, HopperVolume);

        rig.AddBody("Screed", KrLayer.M_CompIgnore, 1.4f);
        KrMovementComponent screed = rig.Slides("Screed", 10, -Vector3.UnitY, ScreedWay, part => MovesForWork(part, 0.25f));
        KrMovementComponent[] wings = [AddWing(rig, "ScreedLeft", 20, -1), AddWing(rig, "ScreedRight", 21, 1)];
        // Each wing lists the other but not itself, so the two are tied together in both
        // directions.
        foreach (KrMovementComponent wing in wings) wing.syncedComponents.AddRange(wings.Where(other => other != wing));
        rig.AddRoadTool(KrRoadVertexState.Paved, 11, tool =>
        {
            tool.maxSpeedWhilePaving = 5;
            tool.fillStateObject = hopper.Transform;
            tool.fillStateThreshold = 0.02f;
            tool.hoppers = sides;
            // Fill goes in and the fold of the sides comes out: at half full, 0.2 + 0.15 / 0.45 *
            // 0.8 gives about 0.47, and from 0.8 on they lie fully open.
            tool.fillstateToHopperStateCurve = Curve.Lines((0, 0), (0.35f, 0.2f), (0.8f, 1));
            tool.autoToggleComponents = [screed];
            tool.prerequisiteComponents = wings;
            // Both end parts exist on every paver, hidden and without a shape where the wings
            // alone reach far enough, so these lookups hold for each size.
            tool.prerequisiteVisuals = [rig["ScreedLeftEnd"], rig["ScreedRightEnd"]];
            tool.helixDrill = rig["Auger"].Transform;
            tool.dustOnlyWhenPaving = true;
        });
        rig.LookAtTool();
        rig.AddViews(chassis, 10).longWayBack = Views.LongerThanALane;
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, chassis);
    }

    /// <summary>
    /// Shared by the sides, the screed and the wings, which differ only in their speed.
    /// </summary>
    private static void MovesForWork(KrMovementComponent part, float speed)
    {
        part.MovesByItself();
        part.machineState = KrMachineState.Active;
        part.maxSpeed = speed;
        part.ignoreRetractionState = true;
    }

    private static KrMovementComponent AddSide(Rigging rig, string name, uint uid)
    {
        rig.AddBody(name, KrLayer.M_CompIgnore, 0.12f);
        return rig.Folds(name, uid, OpenSide, part => MovesForWork(part, 0.3f));
    }

    private KrMovementComponent AddWing(Rigging rig, string name, uint uid, int side)
    {
        rig.AddBody(name, KrLayer.M_CompIgnore, 0.2f);
        // Across the lane is z in the model but x here, with the left at -1 in both. The way is in
        // unscaled units, like ScreedWay.
        return rig.Slides(name, uid, Vector3.UnitX * side, (float)Design.WingWay, part => MovesForWork(part, 0.3f));
    }
}
