using Kr.UI;

namespace Kr.Content.Machines;

/// <summary>How far a loader moves what it has at the front, in degrees: its arms above level, its bucket above the arms.</summary>
/// <param name="MostCurl">Above level; further back a full bucket would spill over the cab.</param>
internal readonly record struct LoaderReach(float LowestArms, float HighestArms, float Dumped, float Curled, float MostCurl)
{
    /// <summary>How far the bucket may be curled while the arms go up.</summary>
    public Curve CurlLimit => Curve.Linear(0, StateAt(MostCurl - LowestArms), 1, StateAt(MostCurl - HighestArms));

    /// <summary>The bucket's state at an angle above the arms.</summary>
    private float StateAt(float angle) => MathF.Min(1, (angle - Dumped) / (Curled - Dumped));
}

/// <summary>Gives loaders their arms and a bucket, with which they work while they drive.</summary>
internal static class FrontLoaders
{
    private const uint Arms = 10;

    /// <summary>Cubic metres up to which a load falls closer together: spread as wide as a large one, nobody would see a heap.</summary>
    private const float SmallBucket = 0.7f;

    /// <summary>Texels.</summary>
    private const int SmallHeap = 5;

    public static KrMovementComponent AddLoaderArms(this Rigging rig, string name, LoaderReach reach, float speed) =>
        rig.Tips(name, Arms, reach.LowestArms, reach.HighestArms, part =>
        {
            part.LiftWhileDriving();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = speed;
            part.ignoreRetractionState = true;
        });

    /// <param name="name">The part that tilts: the bucket, or the coupler that carries it.</param>
    /// <param name="uid">Its number in saved games. That of the bucket is the next.</param>
    public static void AddBucketTilt(this Rigging rig, string name, uint uid, LoaderReach reach, float speed) =>
        rig.Tips(name, uid, reach.Dumped, reach.Curled, part =>
        {
            part.Bucket();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = speed;
            part.ignoreRetractionState = true;
            part.flipInput = true;
            part.iconType = KrUIVirtualInput.IconType.Loader_Close_Open;
            part.parentStateRestriction = reach.CurlLimit;
            part.parentStateRestricsToAbove = false;
        });

    /// <summary>The bucket on a part that tilts already. Tipped down, its edge levels what it was emptied on.</summary>
    /// <param name="frame">The part of the machine that carries the arms.</param>
    public static void AddLoaderBucket(this Rigging rig, string name, uint uid, float volume, KrMovementComponent arms, string frame) =>
        rig.Digs(name, uid, volume, part =>
        {
            part.isFrontLoader = true;
            part.noRotationOnEarthChecks = true;
            part.slowDownForAndBackMovement = false;
            // From high up it can't be turned further over than this.
            part.unloadDot = part.outerBlockDownDot = 0.15f;
            part.maxHeightChange = 0.1f;
            if (volume < SmallBucket) part.unloadComponent!.spread = SmallHeap;
            part.flattenComponent = rig.AddEdge(arms);
            part.flattenComponent.deepest = rig[frame].Transform;
            part.flattenComponent.tiltComponent = part.movementComponent;
        });
}
