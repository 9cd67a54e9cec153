using Kr.Sound;
using ZelBoids;

namespace Kr.TrafficSystem;

/// <summary>A flock of birds that sits in a field near the player, rises before machines, circles and comes down elsewhere.</summary>
public sealed partial class Boids : Component, IFrameHook
{
    /// <summary>One bird: the wings hang on its body.</summary>
    public sealed record Bird(Transform Body, Transform LeftWing, Transform RightWing)
    {
        internal Vector3 Place, Speed, Spot;
        internal float Beat;
        internal bool IsDown;
    }

    /// <summary>Metres from the camera within which the flock sits, and beyond which it is given up.</summary>
    private const float NEAREST = 35, FARTHEST = 130, GIVEN_UP = 240;

    /// <summary>Metres that the flock covers on the ground.</summary>
    private const float SPREAD = 6;

    private const float SEARCH_PAUSE = 2;

    private static Boids? instance;

    private readonly FastRandom chance = new();
    private readonly List<int> found = [];
    private KrKDTree? tree;
    private Vector3 home;
    private double nextSearch;
    private bool isThere;

    public Bird[] birds = [];

    /// <summary>Places with room for a flock. Asked for when the first is needed.</summary>
    public Func<Vector3[]> landingPoints = static () => [];

    /// <summary>The point of the ground below a place.</summary>
    public Func<Vector3, Vector3> findGround = static place => place;

    /// <summary>Carries the birds.</summary>
    public SceneObject flock = null!;

    public SoundClip? startSound;

    private Vector3[]? points;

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

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy()
    {
        if (instance == this) instance = null;
    }

    /// <summary>Who was there before a look at the map is there afterwards.</summary>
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
        if (isThere && !KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, IsFlying ? middle : home, GIVEN_UP)) GoAway();
        if (!isThere) Come();
        else if (IsFlying) Fly(Clock.Delta);
        else if (IsScared(home)) Rise();
    }

    /// <summary>Somebody comes too near to the flock on the ground.</summary>
    private static bool IsScared(Vector3 place)
    {
        foreach (AvoidBehaviour other in AvoidBehaviour.All)
            if (KrUtil.InRadius(other.Transform.Position, place, other.radius + SPREAD)) return true;
        return false;
    }

    /// <summary>By day the flock sits down where nobody sees it come.</summary>
    private void Come()
    {
        if (Clock.Now < nextSearch || birds.Length == 0) return;
        nextSearch = Clock.Now + SEARCH_PAUSE;
        if (KrTrafficSystemManager.IsNight || !FindHome(KrCameraManager.CameraPositionBuffered, NEAREST, FARTHEST, isHidden: true)) return;
        isThere = true;
        IsFlying = false;
        middle = home;
        foreach (Bird bird in birds)
        {
            bird.Place = bird.Spot;
            bird.IsDown = true;
            Show(bird, Turn.Euler(0, chance.Between(0, 360), 0), lift: 0, WINGS_FOLDED);
        }
        flock.SetActive(true);
    }

    private void GoAway()
    {
        isThere = false;
        IsFlying = false;
        flock.SetActive(false);
    }

    /// <summary>Chooses a place at which the flock will sit, and one for each bird.</summary>
    private bool FindHome(Vector3 around, float inner, float outer, bool isHidden)
    {
        points ??= landingPoints();
        if (points.Length == 0) return false;
        tree ??= KrKDTree.makeFromPoints(points);
        found.Clear();
        tree.FindNearestBetweenRadius(around, inner, outer, found);
        if (found.Count == 0) return false;
        Vector3 place = points[found[chance.Next(found.Count)]];
        if (IsScared(place) || isHidden && KrTrafficSystemManager.IsSeen(place)) return false;
        home = place;
        foreach (Bird bird in birds)
            bird.Spot = findGround(place + new Vector3(chance.Between(-SPREAD, SPREAD), 0, chance.Between(-SPREAD, SPREAD)));
        return true;
    }

    private void PlayStart()
    {
        if (!startSound || !KrSoundManager.Instance || !SoundMixer.HasDevice) return;
        SoundSource source = KrSoundManager.Instance.GetAudioSource(null, home);
        source.Group = KrSoundManager.GetMixerGroup(KrSoundType.Environment);
        source.RollOff = RollOff.Custom;
        source.RollOffCurve = KrSoundManager.AttenuatedLogarithmicRolloffCurve;
        source.MaxDistance = GIVEN_UP;
        source.Clip = startSound;
        source.Volume = 1;
        source.Play();
        KrSoundManager.Instance.WaitForOneShotSound(source);
    }
}
