using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The arm of a <see cref="TrackedExcavator"/> for smaller machines: parts Boom > Stick > Bucket, which lift about z, and the rams that
/// follow.
/// </summary>
/// <param name="Size">Of boom and bucket, and of the stick, as shares of the big ones'.</param>
/// <param name="BucketWidth">Metres.</param>
internal sealed record SmallArm(TrackedExcavator.Make Make, double Size, double StickSize, double BucketWidth)
{
    private const double UsualWidth = 1.5;

    /// <summary>The bucket hangs on a part Coupler, which the linkage turns in its place.</summary>
    public bool HasCoupler { get; init; }

    private string TiltingPart => HasCoupler ? "Coupler" : "Bucket";

    /// <param name="carrier">The part on which the boom stands.</param>
    /// <param name="ram">The foot of the boom's ram, from that of the boom, and its length when shut; both at full size.</param>
    public void Add(Model model, Part carrier, Point foot, (double X, double Y, double Closed) ram, double boomLift, double stickLift,
        double bucketLift)
    {
        Part boom = model.Add("Boom", carrier, foot);
        boom.Form.At((0, 0, 0), () => TrackedExcavator.Boom(boom.Form, Make), scale: Size);
        Part stick = model.Add("Stick", boom, (6.46 * Size, 0, 0));
        stick.Form.At((0, 0, 0), () => TrackedExcavator.Stick(stick.Form, Make.ArmPaint), scale: StickSize);
        Part tilting = model.Add(TiltingPart, stick, (3.2 * StickSize, 0.02 * StickSize, 0));
        Part bucket = HasCoupler ? model.Add("Bucket", tilting) : tilting;
        if (HasCoupler) ArmTools.ShapeCoupler(tilting.Form, Size);
        ShapeBucket(bucket.Form, Size, BucketWidth);
        boom.Lift = boomLift;
        stick.Lift = stickLift;
        tilting.Lift = bucketLift;
        AddRams(model, carrier, foot, ram);
        MarkColliders(boom.Form, stick.Form, bucket.Form);
    }

    /// <param name="size">As a share of a big one's.</param>
    /// <param name="width">Metres.</param>
    internal static void ShapeBucket(Form f, double size, double width) =>
        f.Within(Matrix4x4.CreateScale((float)size, (float)size, (float)(width / UsualWidth)), () =>
        {
            TrackedExcavator.Bucket(f);
            TrackedExcavator.MarkBucket(f);
        });

    private void AddRams(Model model, Part carrier, Point foot, (double X, double Y, double Closed) ram)
    {
        Part boom = model["Boom"], stick = model["Stick"], bucket = model[TiltingPart];
        model.Ram("BoomRam", carrier, (foot.X + ram.X * Size, foot.Y + ram.Y * Size, foot.Z), boom, (2.62 * Size, 0.50 * Size, 0),
            0.22 * Size, ram.Closed * Size, Make.ArmPaint);
        model.Ram("StickRam", boom, (3.05 * Size, 1.70 * Size, 0), stick, (-0.80 * StickSize, 0.10 * StickSize, 0), 0.21 * Size,
            2.40 * Size, Make.ArmPaint);
        double lever = 0.66 * Size, bar = 0.60 * Size;
        var (first, second) = model.Linkage("BucketLink", stick, (3.2 * StickSize - 0.46 * Size, 0.05 * StickSize, 0), lever, bucket,
            (0.03 * Size, 0.46 * Size, 0), bar);
        first.Form.Use(Make.ArmPaint)
            .BothSides(() => first.Form.Side(0.20 * Size, 0.25 * Size, 0.006,
                Contour.Round(0.03, 2, (-0.04, -0.035), (lever + 0.04, -0.03), (lever + 0.04, 0.03), (-0.04, 0.035))));
        first.Form.Use(BareSteel).Cylinder((lever, 0, -0.28 * Size), (lever, 0, 0.28 * Size), 0.05 * Size, 12);
        second.Form.Use(Make.ArmPaint)
            .Side(-0.15 * Size, 0.15 * Size, 0.01,
                Contour.Round(0.03, 2, (-0.04, -0.035), (bar + 0.046, -0.043), (bar + 0.046, 0.043), (-0.04, 0.035)));
        model.Ram("BucketRam", stick, (0.42 * StickSize, 0.70 * StickSize, 0), first, (lever, 0, 0), 0.17 * Size,
            1.72 * StickSize, Make.ArmPaint);
    }

    private void MarkColliders(Form boom, Form stick, Form bucket)
    {
        boom.At((0, 0, 0),
            () => boom.Solid((-0.19, -0.19, -0.33), (2.04, 1.06, 0.33)).Solid((2.04, 0.37, -0.33), (4.07, 1.43, 0.33))
                .Solid((4.07, -0.19, -0.31), (6.57, 1.02, 0.31)), scale: Size);
        stick.At((0, 0, 0), () => stick.Solid((-0.90, -0.31, -0.22), (3.29, 0.46, 0.22)), scale: StickSize);
        MarkSolids(bucket, Size, BucketWidth);
    }

    internal static void MarkSolids(Form bucket, double size, double width)
    {
        double half = width / 2;
        bucket.Solid((0.19 * size, -0.42 * size, -half), (0.46 * size, 0.65 * size, half))
            .Solid((0.46 * size, 0.51 * size, -half), (1.39 * size, 0.85 * size, half))
            .Solid((1.30 * size, -0.14 * size, -half), (1.67 * size, 0.56 * size, half));
    }
}
