/*
 * Builds the 49 t excavator as a scene object that can drive and dig. Build looks parts up by name
 * in a Rigging, gives them bodies with weights and boxes, and then the joints: the house swings,
 * while boom, stick and bucket tip. After that it adds the digging, lets Look place the cameras,
 * and finishes the vehicle. Measures have z forward, x to the right and y up, unlike the model
 * classes, where x is forward.
 */
using System.Numerics;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.Content.Machines.Rigging;

namespace Kr.Content.Machines;

/// <summary>An excavator of 49 tonnes. Its arm reaches 11 metres.</summary>
internal static class OstrinE49Excavator
{
    /// <summary>It opens towards the driver.</summary>
    private static readonly Digging.Shape bucket = new()
    {
        Volume = 2.4f,
        Opening = -Vector3.UnitY,
        Mouth = new(0, -0.35f, 1.05f),
        MouthSize = new(1.5f, 1.3f),
        Teeth = [new(0, -0.5f, 1.88f), new(-0.7f, -0.5f, 1.88f), new(0.7f, -0.5f, 1.88f), new(0, -0.1f, 1.75f), new(-0.7f, 0.4f, 1.7f), new(0.7f, 0.4f, 1.7f)],
        Inside = [Box(0.74f, -0.5f, 0.3f, 0.75f, 1.45f), Box(0.74f, -0.5f, 1.4f, 0.6f, 1.85f)],
        Outside = [Box(0.8f, 0.6f, 0.45f, 0.95f, 1.45f), Box(0.8f, -0.1f, 1.45f, 0.65f, 1.75f)],
    };

    /// <summary>How the arm is carried: the bucket clears the foot of a steep hill.</summary>
    private const float CarriedBoom = 0.73f, CarriedStick = 0.16f, CarriedBucket = 0.22f;

    public static SceneObject Build()
    {
        var rig = new Rigging(KrMachine.MachineID.Ostrin_E49_Excavator);
        SceneObject tracks = rig["Tracks"];
        // A Box with six numbers runs from corner to corner; one with five takes half a width,
        // then y and z of both ends, and lies even about x = 0. The weights here and below, 18 +
        // 21 + 5 + 2.6 + 2, come to 48.6, close to the 49 given to AddTracks.
        rig.AddBody(tracks, KrLayer.M_Body, 18, Box(-1.73f, 0.3f, -2.5f, -1.08f, 1.1f, 2.5f), Box(1.08f, 0.3f, -2.5f, 1.73f, 1.1f, 2.5f),
            Box(1.1f, 0.6f, -1.2f, 1.1f, 1.2f));
        tracks.AddTracks(49, 1.4f, 0.57f, 1.95f);

        rig.AddBody(rig["House"], KrLayer.M_CompIgnore, 21, Box(1.57f, 0.05f, -3.7f, 1.5f, 1.5f), Box(-1.61f, 0.3f, -0.4f, -0.47f, 2.2f, 1.75f));
        rig.Swings("House", 10, part =>
        {
            part.Swing();
            (part.maxSpeed, part.speedIncrease, part.slowDownChainBased) = (0.8f, 0.5f, KrMovementComponent.SlowDownChainBasedDirection.Off);
            part.ignoreRetractionState = true;
        });
        rig.AddBody(rig["Boom"], KrLayer.M_CompIgnore, 5, Box(0.36f, -0.2f, -0.2f, 1.15f, 2.2f), Box(0.36f, 0.4f, 2.2f, 1.55f, 4.4f), Box(0.34f, -0.2f, 4.4f, 1.1f, 7.1f));
        rig.Tips("Boom", 20, -35, 57, part =>
        {
            part.Boom();
            (part.maxSpeed, part.ignoreRetractionState) = (0.38f, true);
            (part.setInitialState, part.initialState) = (true, CarriedBoom);
        });
        rig.AddBody(rig["Stick"], KrLayer.GroundManipulator, 2.6f, Box(0.24f, -0.33f, -0.97f, 0.5f, 3.55f));
        rig.Tips("Stick", 30, -155, -38, part =>
        {
            part.Stick();
            (part.maxSpeed, part.ignoreRetractionState) = (0.55f, true);
            (part.setInitialState, part.initialState) = (true, CarriedStick);
        });
        rig.AddBody(rig["Bucket"], KrLayer.GroundManipulator, 2, Box(0.8f, -0.45f, 0.2f, 0.7f, 0.5f), Box(0.8f, 0.55f, 0.5f, 0.92f, 1.5f), Box(0.8f, -0.15f, 1.4f, 0.6f, 1.8f));
        rig.Tips("Bucket", 40, -130, 35, part =>
        {
            part.Bucket();
            (part.maxSpeed, part.speedIncrease, part.ignoreRetractionState) = (0.95f, 1.6f, true);
            (part.setInitialState, part.initialState) = (true, CarriedBucket);
        });
        // Must come after Tips for the stick, which gives it the KrMovementComponent that is
        // fetched here.
        rig.Digs("Bucket", 41, bucket, part =>
        {
            part.forAndBackMovementComponent = rig["Stick"].Get<KrMovementComponent>();
            (part.enableEarthMove, part.maxHeightChange) = (true, 0.1f);
            (part.slowDownForAndBackMovement, part.slowDownInEarth, part.resistance) = (false, false, 0.07f);
        });
        Look(rig, tracks);
        // The chain lists the arm from boom to bucket, each part carried by the one before it.
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, tracks, machine => machine.transformChains =
        [
            new KrTransformChain { transformChain = [rig["Boom"].Transform, rig["Stick"].Transform, rig["Bucket"].Transform] },
        ]);
    }

    private static void Look(Rigging rig, SceneObject tracks)
    {
        SceneObject house = rig["House"];
        tracks.LookFromBehind(new(0, 1.6f, 0.5f), 11.5f);
        // An empty object near the teeth, 1.6 ahead of the bucket's pin, which moves with the
        // bucket, so that the work camera gets the far end of the arm as a high part beside the
        // stick.
        var teeth = new SceneObject("BucketTip", rig["Bucket"]);
        teeth.Transform.LocalPosition = new(0, 0, 1.6f);
        // Steep enough to look over a machine parked beside it.
        house.LookAtWork(new(0, 0.4f, 3.5f), 12.5f, fromSide: 42, tilt: 26).highParts = [rig["Stick"].Transform, teeth.Transform];
        house.LookAround(KrMachineState.Function1, new(0, 1.2f, 2), 14);
        house.LookFrom(KrMachineState.Function1, new(-3.2f, 4.5f, -1), new(0, -1, 7), KrText.CameraTargetStatic);
        foreach (KrMachineState state in new[] { KrMachineState.Drive, KrMachineState.Function1 }) rig.LookOut(state, tracks);
    }
}
