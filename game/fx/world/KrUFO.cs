/*
 * Runs a world object that waits at its home pose with a menu entry and a red highlight, and flies
 * off when the entry is chosen near a suitable toilet. Init records the home pose, builds the menu
 * and calls Settle, which runs again at each game start. OnDiscoverUfo swaps the cargo toilet for
 * a plain scene object, sets targetPos and isLeaving, and starts StartUFO, a routine over many
 * frames that waits for TakeToilet in its middle. Only Settle clears isLeaving, so there is at
 * most one flight between two calls of it.
 */
using System.Collections;
using Kr.Localization;
using Kr.Shading;
using Kr.Sound;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.VisualFx;

/// <summary>A visitor who hides in the country. Whoever discovers it beside a site toilet sees why it has come.</summary>
public sealed class KrUFO : KrBehaviour, IKrContextMenu
{
    private const string WantedCargoId = "MobileToilet_01";

    /// <summary>Metres within which it finds a toilet.</summary>
    private const float SearchRadius = 200;

    /// <summary>Shown in red in the construction sight.</summary>
    public MeshRenderer? highlightMesh;
    public Particles? dustParticles, itsMagicParticles;
    public SceneObject? ufoRing, ufoBeam;

    /// <summary>Lights the ground below the beam.</summary>
    public Lamp? spotLight;
    public SoundSource? audioFlushSound, audioSpooky;

    /// <summary>Metres over the toilet at which it hovers.</summary>
    public float hoverOffset = 15;

    private readonly List<Item> contextItems = [];
    /// <summary>
    /// The hover point, hoverOffset above the toilet's old place. The flight, the spot of light and
    /// the way out are reckoned from it, so it must be set before the routine starts.
    /// </summary>
    private Vector3 targetPos;
    /// <summary>
    /// The scene object that stands in for the cargo piece during the flight. This class owns it
    /// and destroys it when it is inside, on Settle or on OnDestroy.
    /// </summary>
    private SceneObject? toilet;
    private KrPoint home;
    private bool isLeaving;

    /// <summary>Seconds: of dust before it rises, of night, and for which its departure lasts at most.</summary>
    private const float DustTime = 5, NightTime = 25, QuietTime = 24, DepartureTime = 10, SecondsToVanish = 5;

    private const int DustPerFrame = 10;

    /// <summary>Degrees a second.</summary>
    private const float SpinSpeed = 800;

    /// <summary>Share of the way that the toilet rises in a second, and metres at which it is inside.</summary>
    private const float BeamPace = 0.3f, Inside = 1;

    private static readonly Vector3 departure = new(-400, 150, 350);

    public int Priority => 10;

    public bool IsActive => !isLeaving;

    public Vector3 Position => Transform.Position;

    /// <summary>
    /// Empty until Init has collected the box colliders of the object.
    /// </summary>
    public Collider[] ContextColliders { get; private set; } = [];

    public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Collectable;

    public string MenuName => KrText.CollectibleUFO.Translate();

    public bool IsSelected { get; set; }

    public override void Init()
    {
        // Taken before anything moves the object, because Settle brings it back to this pose after
        // a flight.
        home = new KrPoint(Transform);
        contextItems.Clear();
        contextItems.Add(new Item(OnDiscoverUfo, static () => KrText.collectCollectible.Translate(), Function.Collectible_DiscoverUFO)
        {
            itemIndex = 0,
            spriteName = KrSprite.x50_Icons_Help,
            ContextMenu = this,
        });
        ContextColliders = [.. Object.GetAll<BoxCollider>()];
        Settle();
        KrEvents.GameStarted += OnGameStarted;
    }

    /// <summary>The world outlives a game: in the next one the visitor hides in its old place again.</summary>
    private void OnGameStarted(KrGameStartedArgs args) => Settle();

    private void Settle()
    {
        // The routine has to stop first, or it would go on moving the object after the reset
        // below.
        StopAllRoutines();
        // A flight cut off inside TakeToilet never reaches its own call of this, and the light
        // would go on being moved.
        UnregisterFromLateUpdate();
        isLeaving = false;
        if (toilet) toilet.Destroy();
        if (ufoRing) ufoRing.SetActive(false);
        if (ufoBeam) ufoBeam.SetActive(false);
        if (audioSpooky) audioSpooky.Stop();
        if (itsMagicParticles) itsMagicParticles.Stop(clear: true);
        Transform.SetPose(home.position, home.rotation);
        // A finished flight leaves the object inactive, so it has to be switched on again here.
        Object.SetActive(true);
        if (highlightMesh && KrVisualFxSystem.Instance)
            KrVisualFxSystem.Instance.RegisterHighlightMesh(highlightMesh, KrHighlightControl.HighlightColor.Red);
        KrUIContextMenu.RegisterCollider(this);
    }

    private void Hide()
    {
        if (highlightMesh && KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.UnregisterHighlightMesh(highlightMesh);
        KrUIContextMenu.UnregisterCollider(this);
    }

    public List<Item> GetContextItems() => contextItems;

    /// <summary>
    /// Nothing to do here: the menu item carries OnDiscoverUfo as its own action.
    /// </summary>
    public void FireEvent(Function function) { }

    /// <summary>It takes the first toilet nearby that belongs to no mission; without one it only laughs.</summary>
    public void OnDiscoverUfo()
    {
        if (isLeaving) return;
        foreach (KrCargoManager.CargoRef piece in KrCargoManager.Instance.GetCargosById(WantedCargoId, excludeMissionObjects: true))
        {
            if (!piece.IsFree || Vector3.Distance(piece.Position, Transform.Position) > SearchRadius) continue;
            // Place and turn are read while the cargo piece still exists; it is destroyed a few
            // lines below.
            Vector3 place = piece.Position;
            Quaternion turn = piece.Rotation;
            toilet = KrCargoManager.Instance.GetStaticObject(WantedCargoId);
            // The replacement is fetched before the cargo is destroyed, so when there is none the
            // piece stays where it is and only the sound plays.
            if (!toilet) break;
            KrCargoManager.Instance.DestroyCargoObject(piece.data.cargoUID);
            toilet.Transform.SetPose(place, turn);
            targetPos = place + new Vector3(0, hoverOffset, 0);
            // Set before the routine starts: it turns IsActive off and makes a second discovery
            // return at once.
            isLeaving = true;
            StartRoutine(StartUFO());
            return;
        }
        PlayAudioSource(audioFlushSound, loop: false);
    }

    private static void PlayAudioSource(SoundSource? source, bool loop)
    {
        if (!source) return;
        source.Loops = loop;
        source.Play();
    }

    protected override void OnDestroy()
    {
        // The event would otherwise keep a reference to this object and call Settle on it after
        // its end.
        KrEvents.GameStarted -= OnGameStarted;
        Hide();
        if (toilet) toilet.Destroy();
        base.OnDestroy();
    }

    // It takes off, takes what it came for, and leaves.

    private IEnumerator StartUFO()
    {
        if (KrSoundManager.Instance) KrSoundManager.Instance.Music.DuckMusic(QuietTime);
        KrVisualFxSystem.Instance.StartFadeNightandBack(NightTime);
        if (ufoRing) ufoRing.SetActive(true);
        if (itsMagicParticles) itsMagicParticles.Play();
        PlayAudioSource(audioSpooky, loop: true);

        // Spin stands in the loop's step, so it runs when the routine resumes in the next frame,
        // just before the condition is tested again.
        for (double end = Clock.UnscaledNow + DustTime; Clock.UnscaledNow < end; Spin())
        {
            if (dustParticles) dustParticles.Emit(DustPerFrame);
            yield return null;
        }
        for (; !LerpToPosition(targetPos, 2, 0.1f); Spin()) yield return null;
        yield return TakeToilet();
        if (ufoBeam) ufoBeam.SetActive(false);
        Vector3 faraway = targetPos + departure;
        // Whichever comes first ends the departure. The way is about 552 m long; at a share of 0.1
        // a second some 200 m are still left after ten seconds, so at normal pace the time limit
        // decides, not the 20 m threshold.
        for (double end = Clock.UnscaledNow + DepartureTime; Clock.UnscaledNow < end && !LerpToPosition(faraway, 0.1f, 20); Spin())
            yield return null;
        // Highlight and menu go now, while the object itself stays active for SecondsToVanish,
        // since this routine still has to run.
        Hide();
        yield return Wait.Seconds(SecondsToVanish);
        Object.SetActive(false);
    }

    private IEnumerator TakeToilet()
    {
        if (ufoBeam) ufoBeam.SetActive(true);
        // From here until the end of this routine OnLateUpdate moves the spot of light.
        RegisterForLateUpdate(KrVisualFxSystem.Instance);
        Quaternion upright = Turn.Euler(0, 1, 0);
        // The distance shrinks by a share of itself, so the rise slows towards the end: from 15 m
        // to 1 m takes about nine seconds at 0.3 a second. The loop also ends if the toilet
        // vanishes meanwhile.
        for (; toilet && Vector3.Distance(toilet.Transform.Position, Transform.Position) > Inside; Spin())
        {
            float share = BeamPace * Clock.Delta;
            toilet.Transform.SetPose(KrGlide.Lerp(toilet.Transform.Position, Transform.Position, share),
                KrGlide.Lerp(toilet.Transform.Rotation, upright, share));
            yield return null;
        }
        if (toilet) toilet.Destroy();
        PlayAudioSource(audioFlushSound, loop: false);
        UnregisterFromLateUpdate();
    }

    /// <summary>A spot of light dances on the ground below the beam.</summary>
    public override void OnLateUpdate()
    {
        // Swings between 0 and 10 with a period of about two seconds. Subtracted from hoverOffset
        // below, it puts the spot 0 to 10 m above the toilet's old place.
        float height = 5 * (1 - MathF.Sin(3.14f * (float)Clock.Now));
        Vector3 spot = targetPos - new Vector3(0, hoverOffset - height, 0);
        ShaderGlobals.Values.Set(KrStandardShader.PlayerHeadLightPosID, new Vector4(spot, 0));
        if (spotLight) spotLight.Transform.Position = spot;
    }

    private void Spin() => Transform.Rotate(new(0, SpinSpeed * Clock.Delta, 0));

    /// <summary>Tells whether it is there.</summary>
    private bool LerpToPosition(Vector3 target, float speed, float threshold)
    {
        // Position closes in by a share of what is left in each frame, so it nears the target
        // without landing on it exactly; callers therefore need a threshold above zero. The
        // rotation is drawn to upright at the same time, against the turning of Spin.
        Transform.SetPose(KrGlide.Lerp(Transform.Position, target, Clock.Delta * speed),
            KrGlide.Lerp(Transform.Rotation, Quaternion.Identity, Clock.Delta));
        return Vector3.Distance(Transform.Position, target) < threshold;
    }
}
