namespace Kr.Content.Machines;

/// <summary>Gives a main body its tracks and the levers that drive them.</summary>
internal static class TrackDrives
{
    /// <summary>Four wheels a side carry the whole machine, on the model's tracks.</summary>
    /// <param name="contact">How much of the way from the middle to the idler lies on the ground.</param>
    /// <param name="inwards">
    /// Metres from the middle of the shoes to where the wheels stand. Wide machines reach over the sides of a low loader, which carries the
    /// inner half of their tracks.
    /// </param>
    public static KrTrackController AddTracks(this Rigging rig, SceneObject main, float contact, float inwards = 0)
    {
        Vector3 idler = main.Transform.ToLocalPoint(rig["TrackRightIdler"].Transform.Position);
        idler.X -= inwards * rig.Size;
        float reach = idler.Z * contact;
        return rig.AddTrackDrive(main, [.. Enumerable.Range(0, 4).Select(i => idler with { Z = reach * (1 - i * 2 / 3f) })]);
    }

    /// <summary>Machines that stand on a track at each corner: "TrackFrontLeft" and so on. Both tracks of a side run together.</summary>
    public static KrTrackController AddFourTracks(this Rigging rig, SceneObject main)
    {
        return rig.AddTrackDrive(main,
            [PlaceOf("FrontRightIdler"), PlaceOf("FrontRightSprocket"), PlaceOf("RearRightIdler"), PlaceOf("RearRightSprocket")]);

        Vector3 PlaceOf(string wheel) => main.Transform.ToLocalPoint(rig["Track" + wheel].Transform.Position);
    }

    /// <summary>`places` are those of the wheels on the right, from the front to the back.</summary>
    internal static KrTrackController AddTrackDrive(this Rigging rig, SceneObject main, Vector3[] places)
    {
        float tonnes = rig.Tonnes, radius = places[0].Y;
        KrAxle[] pairs = Array.ConvertAll(places,
            place => KrAxle.Create(main, place, radius, tonnes * 9.81f / 8, sag: 0.03f, travel: 0.1f));
        main.Add<KrTrackInput>(input =>
        {
            input.machineState = KrMachineState.Drive;
            input.componentOrder = 20;
        });
        KrTrackController controller = main.Add<KrTrackController>(c =>
        {
            c.machineState = KrMachineState.Drive;
            c.componentOrder = 0;
            c.LeftTrack0 = pairs[0].left;
            c.LeftTrack1 = pairs[1].left;
            c.LeftTrack2 = pairs[2].left;
            c.LeftTrack3 = pairs[3].left;
            c.RightTrack0 = pairs[0].right;
            c.RightTrack1 = pairs[1].right;
            c.RightTrack2 = pairs[2].right;
            c.RightTrack3 = pairs[3].right;
            // Strong enough for a slope of 30 degrees, and brakes that hold there.
            c.hydraulicConvertFactor = tonnes * 0.6f * 9810 * radius / 2 / c.peakTorque * 1.3f;
            c.wheelBrakeTorque = tonnes * 9810 / 8 * radius * 0.6f;
            c.maxAngularVelocitySqrMag = 0.3f;
            c.soundIdleRpm = 700;
            c.peakRpm = 1800;
        });
        List<BeltRun> belts = main.GetAllInChildren<BeltRun>(includeInactive: true);
        main.Add<KrTrackVisuals>(tracks =>
        {
            tracks.machineState = KrMachineState.Drive;
            tracks.componentOrder = 26;
            tracks.trackController = controller;
            tracks.left = [.. belts.Where(static belt => belt.Name.Contains("Left"))];
            tracks.right = [.. belts.Where(static belt => belt.Name.Contains("Right"))];
        });
        return controller;
    }
}
