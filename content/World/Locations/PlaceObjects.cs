/*
 * Turns the description of a place into scene objects and the KrLocation that the rules work with.
 * Make first sets a street object at the gate, looking inwards, then hangs menu, chutes, tip,
 * sounds and film on it, so that a place's own coordinates serve as local positions. What the
 * rules need in world coordinates is converted from the parcel or through the street's transform.
 * The chutes share one hose mesh, and sound clips arrive later than the objects that play them.
 */
using Kr.Content.World.Buildings;
using Kr.Sound;

namespace Kr.Content.World;

/// <summary>Makes a location known to the game's rules, with its menu, its film, its chutes and its sounds.</summary>
internal static class PlaceObjects
{
    /// <summary>
    /// Thickness of the bay's floor, in metres.
    /// </summary>
    private const float TipHeight = 0.05f;

    private static readonly Lazy<Mesh> hose = new(MakeHose);

    /// <summary>
    /// The layout must already have a parcel under the place's id. The caller gets the location
    /// back and has to register it.
    /// </summary>
    public static KrLocation Make(Place place, SceneObject holder)
    {
        Parcel parcel = Layout.Shared[place.Id];
        var street = new SceneObject(place.Id, holder);
        // Must come before the children: the hoses and the goods' corners are worked out from
        // world positions, which depend on this pose.
        street.Transform.SetPose(parcel.At(0, 0).At(parcel.Level), Turn.Look(parcel.Inwards.At(0)));
        AddMenu(place, street);
        foreach (Chute chute in place.Chutes) AddChute(place, chute, street);
        if (place.Tip is { } tip) AddTip(place, tip, street);
        AddSounds(place, parcel, street);
        place.Equip(street);
        // The check radius reaches 10 m beyond the furthest of these corners. For a plain
        // rectangle of 70 by 100 m that is about 61 + 10 = 71 m.
        Vector3[] bounds = [.. WorldPlaces.Ground(parcel).Select(corner => corner.At(parcel.Level))];
        var location = new KrLocation
        {
            uid = place.Id,
            type = place.Type,
            evoStage = WorldPlaces.StageOf(parcel),
            additionalEvoStage = place.Type == KrLocationType.Homebase ? StageBefore(parcel) : KrEVOStage.None,
            center = parcel.Area.Middle.At(parcel.Level),
            checkRadius = bounds.Max(corner => Vector2.Distance(corner.OnMap(), parcel.Area.Middle)) + 10,
            bounds = bounds,
            jumpPoints = [.. WorldPlaces.JumpPoints(parcel)],
            CameraBehaviour = AddFilm(place.Film, street),
        };
        // Needs the finished location, which samples the points itself; a place without goods
        // keeps its default.
        if (place.Goods is { } goods) location.cargoSpawnPoints = location.SampleCargoSpawnPoints(CornersOf(goods, street.Transform));
        return location;
    }

    /// <summary>From there the map already shows the company's next yard: the player has to find the way to it.</summary>
    private static KrEVOStage StageBefore(Parcel parcel) =>
        WorldPlaces.StageOf(parcel) is var stage && stage > KrEVOStage.EVO1 ? stage - 1 : KrEVOStage.None;

    /// <summary>
    /// Goes round the edge, from near left by the far side to near right, so that neighbours in the
    /// list share a side.
    /// </summary>
    private static Vector3[] CornersOf(Plot plot, Transform street) =>
    [
        street.ToWorldPoint(new(plot.Left, 0, plot.Near)), street.ToWorldPoint(new(plot.Left, 0, plot.Far)),
        street.ToWorldPoint(new(plot.Right, 0, plot.Far)), street.ToWorldPoint(new(plot.Right, 0, plot.Near)),
    ];

    private static void AddMenu(Place place, SceneObject street)
    {
        Plot house = place.House;
        var menu = new SceneObject("Menu", street) { Layer = (int)KrLayer.ContextMenuTrigger };
        // A plot is flat: its Y is the depth, and becomes z here.
        menu.Transform.LocalPosition = new(house.Middle.X, 0, house.Middle.Y);
        var size = new Vector3(house.Size.X, place.HouseHeight, house.Size.Y);
        menu.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = size;
            // The object stands on the ground, so the box is raised by half its height, 4.5 m for
            // the default 9, to match the mesh, whose origin is at its bottom.
            box.Center = new(0, size.Y / 2, 0);
        });
        // Without a material, so that it is seen only while the location is pointed out.
        menu.Add<MeshRenderer>(shape => shape.Mesh = KrMeshCreator.CubeCenterBottom(size.X, size.Y, size.Z, $"{place.Id} menu"));
        // Undefined stands for no lent machine and gives an empty list, not a list with Undefined
        // in it.
        menu.Add<KrLocationContextMenu>(entries =>
        {
            entries.locationUID = place.Id;
            entries.locationBoundMachines = place.LentMachine == KrMachine.MachineID.Undefined ? [] : [place.LentMachine];
        });
    }

    /// <summary>
    /// The camera follows one spline while it looks along the other. The rests before and after are
    /// set apart from the film's own seconds.
    /// </summary>
    private static KrCameraBehaviour AddFilm(Film film, SceneObject street)
    {
        KrSpline way = AddSpline("Way of the camera", film.Way);
        KrSpline looks = AddSpline("Looks of the camera", film.Looks);
        return new SceneObject("Film", street).Add<KrCameraBehaviour>(camera =>
        {
            camera.behaviourType = KrCameraBehaviour.Type.SplineAnimation;
            camera.cameraSpline = way;
            camera.cameraTargetSpline = looks;
            camera.animationTime = film.Seconds;
            camera.preWaitTime = Film.Rest;
            camera.postWaitTime = Film.Rest;
            camera.sType = KrCameraMovementSmoothType.EaseInOutSine;
        });

        // Points stay in the street's coordinates, since the spline's object lies at the street's
        // origin.
        KrSpline AddSpline(string name, Vector3[] points) => new SceneObject(name, street).Add<KrSpline>(spline => spline.points = points);
    }

    private static void AddChute(Place place, Chute chute, SceneObject street)
    {
        var mouth = new SceneObject($"Chute {chute.Label}", street);
        // Must be set before the hose is added, which reads the mouth's world position.
        mouth.Transform.LocalPosition = chute.Mouth;
        KrDummyLoopAudioSource sound = AddLoop(mouth, $"Sound/machines/{chute.Sound}", KrSoundType.Fx);
        mouth.Add<KrGravelPlantUnloader>(unloader =>
        {
            unloader.gravelPlantUId = place.Id;
            unloader.suppliedMaterial = chute.Material;
            unloader.particleType = chute.Effect;
            unloader.unloadSound = sound;
            unloader.spout = AddHose(mouth.Transform.Position, street);
        });
    }

    /// <summary>
    /// Takes the mouth in world coordinates, and hangs the hose on the street instead of on the
    /// mouth.
    /// </summary>
    private static KrChuteSpout AddHose(Vector3 mouth, SceneObject street)
    {
        const float EndDistance = 400;
        var neck = new SceneObject("Hose", street);
        // Raised by the height between the plant's mouth and its neck, while Hang below gets the
        // mouth itself.
        neck.Transform.Position = mouth + (GravelPlants.Neck - GravelPlants.Mouth) * Vector3.UnitY;
        KrChuteSpout spout = neck.Add<KrChuteSpout>();
        spout.look = neck.Add<MeshRenderer>(static shape =>
        {
            shape.Mesh = hose.Value;
            shape.Material = Models.Material;
            shape.EndDistance = EndDistance;
        });
        spout.Hang(mouth);
        return spout;
    }

    /// <summary>
    /// Runs once, when the first hose asks for the lazy mesh.
    /// </summary>
    private static Mesh MakeHose()
    {
        var form = new Form();
        GravelPlants.Hose(form);
        return GameAxes.MeshOf("Hose", form);
    }

    /// <summary>The floor of the bay, on which grains land.</summary>
    private static void AddTip(Place place, Vector3 at, SceneObject street)
    {
        var tip = new SceneObject("Tip", street) { Layer = (int)KrLayer.DigableGround };
        tip.Transform.LocalPosition = at;
        tip.Add<BoxCollider>(floor => floor.Size = new(GravelPlants.BayWidth, TipHeight, GravelPlants.BayDepth));
        tip.Add<KrGravelPlantGatherer>(gatherer => gatherer.gravelPlantUId = place.Id);
        // Grains of concrete fall through ground that can be dug.
        var below = new SceneObject("Concrete", tip) { Layer = (int)KrLayer.PavingGround };
        // Only 0.01 m thick and centred on the same point, so its top lies 0.02 m below that of
        // the floor above.
        below.Add<BoxCollider>(floor => floor.Size = new(GravelPlants.BayWidth, TipHeight - 0.04f, GravelPlants.BayDepth));
    }

    /// <summary>
    /// The hum sits in the middle of the house at half its height. It starts without a clip and is
    /// handed to PlaceSounds together with the sounds to play.
    /// </summary>
    private static void AddSounds(Place place, Parcel parcel, SceneObject street)
    {
        var source = new SceneObject("Hum", street);
        source.Transform.LocalPosition = new(place.House.Middle.X, place.HouseHeight / 2, place.House.Middle.Y);
        KrDummyLoopAudioSource hum = AddLoop(source, null, KrSoundType.Environment);
        source.Add<PlaceSounds>(sounds =>
        {
            // Makes a changed copy, with the sounds of the surroundings after the place's own; the
            // place's description stays as it is.
            sounds.Scape = place.Sounds with { Now = [.. place.Sounds.Now, .. place.Nearby] };
            sounds.Hum = hum;
            // These corners lie at height 0, not at the parcel's level as the location's bounds
            // do.
            sounds.Bounds = [.. parcel.Corners.Select(static corner => corner.At(0))];
        });
    }

    /// <summary>
    /// Without a clip the loop stays empty until somebody sets one. Otherwise the clip is set in a
    /// callback, so code that uses the loop must not count on finding it there at once.
    /// </summary>
    private static KrDummyLoopAudioSource AddLoop(SceneObject holder, string? clip, KrSoundType type) =>
        new SceneObject("Loop", holder).Add<KrDummyLoopAudioSource>(loop =>
        {
            loop.mixerGroup = KrSoundManager.GetMixerGroup(type);
            if (clip is not null) MainThread.Work(() => Resources.Load<SoundClip>(clip), sound => loop.Clip = sound);
        });
}
