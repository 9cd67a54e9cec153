/*
 * Swings two plates under a bucket according to whether its outlet is pouring. Add hangs both
 * halves on their hinges and sets them shut; from then on OnFrame moves the shared angle and Pose
 * applies it to both.
 */
namespace Kr.Content.Cargo;

/// <summary>The flap below a concrete bucket: its two halves hang open while concrete runs out.</summary>
internal sealed class BucketFlap : Component, IFrameHook
{
    private const float Open = 75, DegreesPerSecond = 260, HalfWidth = 0.21f;

    /// <summary>
    /// Built when first needed, then shared by all flaps.
    /// </summary>
    private static readonly Lazy<Mesh> plate = new(MakePlate);

    private KrConcretePouringComponent outlet = null!;
    private Transform left = null!, right = null!;
    private float angle;

    /// <param name="height">Of the shut flap above the bucket's foot.</param>
    public static void Add(SceneObject bucket, float height, KrConcretePouringComponent outlet) => bucket.Add<BucketFlap>(flap =>
    {
        flap.outlet = outlet;
        flap.left = AddHalf(bucket, new(-HalfWidth, height, 0));
        flap.right = AddHalf(bucket, new(HalfWidth, height, 0));
        // Needed even at angle 0: OnFrame returns early while shut, so the right half would not
        // yet be turned round.
        flap.Pose();
    });

    private static Transform AddHalf(SceneObject bucket, Vector3 hinge)
    {
        var half = new SceneObject("Flap half", bucket);
        half.Transform.LocalPosition = hinge;
        half.Add<MeshRenderer>(static r =>
        {
            r.Mesh = plate.Value;
            r.Material = Models.Material;
            r.EndDistance = 80;
        });
        return half.Transform;
    }

    public void OnFrame()
    {
        float wanted = outlet && outlet.IsPouring ? Open : 0;
        if (angle == wanted) return;
        float step = DegreesPerSecond * Clock.Delta;
        // The last step is cut to what remains, so angle lands on wanted and the comparison above
        // ends the movement. Opening takes 75 / 260, about 0.29 s.
        angle += Math.Clamp(wanted - angle, -step, step);
        Pose();
    }

    private void Pose()
    {
        Quaternion down = Turn.Euler(0, 0, -angle);
        left.LocalRotation = down;
        // Tilts first, then turns round; the other way about, this half would swing up.
        right.LocalRotation = Turn.Euler(0, 180, 0) * down;
    }

    /// <summary>Reaches from its hinge to the middle of the bucket.</summary>
    private static Mesh MakePlate()
    {
        var form = new Form();
        // Being 2 mm short, the halves leave 4 mm between them.
        form.Use(Paints.WornSteel).Box((-0.2, -0.025, 0), (0.2, 0, HalfWidth - 0.002), 0.006);
        return GameAxes.MeshOf("Half of a flap", form);
    }
}
