using Kr.Sound;
using ZelBoids;

namespace Kr.TrafficSystem;

/// <summary>A flock of birds that comes down in a field before the player, rises before machines, and settles again further on.</summary>
public sealed partial class Boids : Component, IFrameHook
{
    /// <summary>One bird: the wings hang on its body.</summary>
    public sealed record Bird(Transform Body, Transform LeftWing, Transform RightWing)
    {
        internal Vector3 Place, Speed, Spot;
        internal float Beat, Heading;
        internal bool IsDown;
    }

    /// <summary>
    /// Metres from the camera within which the flock sits, up to which one sees it well and at all, and beyond which it is given up.
    /// </summary>
    private const float Nearest = 26, Farthest = 130, SeenWell = 52, MadeOut = 85, GivenUp = 240;

    /// <summary>Metres from the camera, and above the ground, at which nobody sees a flock appear.</summary>
    private const float ComesFrom = 190, ComesAt = 16;

    /// <summary>Cosines of the angles between which the player sees a flock: his own machine hides what is straight ahead.</summary>
    private const float Before = 0.87f, Hidden = 0.985f;

    /// <summary>Seconds for which a flock may sit where nobody looks, while it could be seen elsewhere.</summary>
    private const float Unseen = 15;

    /// <summary>Metres that the flock covers on the ground.</summary>
    private const float Spread = 6;

    private const float SearchPause = 2;

    private static Boids? instance;

    private readonly FastRandom chance = new();
    private readonly List<int> found = [];
    private KrKDTree? tree;
    private Vector3[] points = [];
    private Vector3 home;
    private double nextSearch, lastSeen;
    private int nextBird;
    private bool isThere;

    public Bird[] birds = [];

    /// <summary>The point of the ground below a place.</summary>
    public Func<Vector3, Vector3> findGround = static place => place;

    /// <summary>Carries the birds.</summary>
    public SceneObject flock = null!;

    public SoundClip? startSound;

    /// <summary>Whether there are birds.</summary>
    public static bool Active
    {
        get => instance && instance.Enabled;
        set
        {
            if (instance) instance.Enabled = value;
        }
    }

    public static bool Exists => instance;

    public bool IsFlying { get; private set; }

    /// <summary>Where the flock sits, or means to.</summary>
    public Vector3 Home => home;

    /// <summary>Names the places with room for a flock.</summary>
    public void SetLandingPoints(Vector3[] places, KrKDTree tree)
    {
        points = places;
        this.tree = tree;
    }

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy()
    {
        if (instance == this) instance = null;
    }

    /// <summary>Whoever was there before a look at the map is there afterwards.</summary>
    protected override void OnEnable()
    {
        if (isThere) flock.SetActive(true);
    }

    protected override void OnDisable()
    {
        if (flock) flock.SetActive(false);
    }

    public void OnFrame()
    {
        if (!KrAdministration.GameStarted)
        {
            if (isThere) GoAway();
            return;
        }
        if (KrAdministration.MapActive || KrAdministration.GamePaused || Clock.Delta <= 0) return;
        if (isThere && !KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, IsFlying ? middle : home, GivenUp)) GoAway();
        if (!isThere) Come();
        else if (IsFlying) Fly(Clock.Delta);
        else if (IsScared(home)) Rise();
        else Feed();
    }

    /// <summary>One bird after the other pecks or looks up. Where nobody looks, the flock soon leaves.</summary>
    private void Feed()
    {
        const int LooksUp = 3;
        nextBird = (nextBird + 1) % birds.Length;
        Bird bird = birds[nextBird];
        if (chance.Next(LooksUp) == 0)
        {
            bird.Heading += chance.Between(-50, 50);
            Show(bird, Turn.Euler(chance.NextBool() ? Pecks : 0, bird.Heading, 0), lift: 0, WingsFolded);
        }
        if (nextBird > 0) return;
        if (IsBeforePlayer(home)) lastSeen = Clock.Now;
        else if (Clock.Now > lastSeen + Unseen && !KrTrafficSystemManager.IsSeen(home)) GoAway();
    }

    /// <summary>Somebody comes too near to the flock on the ground.</summary>
    private static bool IsScared(Vector3 place)
    {
        foreach (AvoidBehaviour other in AvoidBehaviour.All)
            if (KrUtil.InRadius(other.Transform.Position, place, other.radius + Spread)) return true;
        return false;
    }

    /// <summary>By day the flock comes from afar and settles before the player; or else it sits already where he may come past.</summary>
    private void Come()
    {
        if (Clock.Now < nextSearch || birds.Length == 0 || KrCameraManager.HasLeapt) return;
        nextSearch = Clock.Now + SearchPause;
        if (KrTrafficSystemManager.IsNight) return;
        Vector3 eye = KrCameraManager.CameraPositionBuffered;
        bool isSeen = ChooseHome(eye, Nearest, SeenWell, IsBeforePlayer) || ChooseHome(eye, SeenWell, MadeOut, IsBeforePlayer);
        if (!isSeen && !ChooseHome(eye, Nearest, Farthest, static place => !KrTrafficSystemManager.IsSeen(place))) return;
        isThere = true;
        lastSeen = Clock.Now;
        if (isSeen) ComeFromAfar(Vector3.Normalize((home - eye) with { Y = 0 }));
        else Sit();
        flock.SetActive(true);
    }

    private void Sit()
    {
        IsFlying = false;
        middle = home;
        foreach (Bird bird in birds)
        {
            bird.Place = bird.Spot;
            bird.IsDown = true;
            bird.Heading = chance.Between(0, 360);
            Show(bird, Turn.Euler(0, bird.Heading, 0), lift: 0, WingsFolded);
        }
    }

    private void ComeFromAfar(Vector3 way)
    {
        IsFlying = true;
        isComingDown = true;
        middle = findGround(KrCameraManager.CameraPositionBuffered + way * ComesFrom);
        middle.Y = Math.Max(middle.Y, home.Y) + ComesAt;
        foreach (Bird bird in birds)
        {
            bird.Place = middle + new Vector3(chance.Between(-Spread, Spread), chance.Between(-2, 2), chance.Between(-Spread, Spread)) * 2;
            bird.Speed = way * -Fastest;
            bird.IsDown = false;
            bird.Beat = chance.Between(0, MathF.Tau);
        }
    }

    /// <summary>The player has a place in his picture, and no house hides it.</summary>
    private static bool IsBeforePlayer(Vector3 place)
    {
        Vector3 way = (place - KrCameraManager.CameraPositionBuffered) with { Y = 0 };
        Vector3 ahead = KrCameraManager.CameraForwardBuffered with { Y = 0 };
        float cosine = Vector3.Dot(way, ahead) / Math.Max(0.1f, way.Length() * ahead.Length());
        return cosine is > Before and < Hidden && KrTrafficSystemManager.IsSeen(place);
    }

    private void GoAway()
    {
        isThere = false;
        IsFlying = false;
        flock.SetActive(false);
    }

    /// <summary>Chooses a place at which the flock will sit, and one for each bird.</summary>
    private bool ChooseHome(Vector3 around, float inner, float outer, Func<Vector3, bool> suits)
    {
        if (tree is null) return false;
        found.Clear();
        tree.FindNearestBetweenRadius(around, inner, outer, found);
        if (found.Count == 0) return false;
        Vector3 place = Vector3.Zero;
        int first = chance.Next(found.Count);
        for (int i = 0; i < found.Count && place == Vector3.Zero; i++)
        {
            Vector3 tried = points[found[(first + i) % found.Count]];
            if (!IsScared(tried) && suits(tried)) place = tried;
        }
        if (place == Vector3.Zero) return false;
        home = place;
        foreach (Bird bird in birds)
            bird.Spot = findGround(place + new Vector3(chance.Between(-Spread, Spread), 0, chance.Between(-Spread, Spread)));
        return true;
    }

    private void PlayStart()
    {
        if (!startSound || !KrSoundManager.Instance || !SoundMixer.HasDevice) return;
        KrSoundManager.Instance.PlayOnce(startSound, home, KrSoundType.Environment, reach: GivenUp);
    }
}
