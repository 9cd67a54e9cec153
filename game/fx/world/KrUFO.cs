using Kr.Localization;
using Kr.Sound;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.VisualFx;

/// <summary>A visitor who hides in the country. Whoever discovers it beside a site toilet sees why it has come.</summary>
public sealed partial class KrUFO : KrBehaviour, IKrContextMenu
{
    private const string WANTED_CARGO = "MobileToilet_01";

    /// <summary>Metres within which it finds a toilet.</summary>
    private const float SEARCH_RADIUS = 200;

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
    private Vector3 targetPos;
    private SceneObject? toilet;
    private KrPoint home;
    private bool isLeaving;

    public int Priority => 10;

    public bool IsActive => !isLeaving;

    public Vector3 Position => Transform.Position;

    public Collider[] ContextColliders { get; private set; } = [];

    public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Collectable;

    public string MenuName => KrText.CollectibleUFO.Translate();

    public bool IsSelected { get; set; }

    public override void Init()
    {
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
        StopAllRoutines();
        UnregisterFromLateUpdate();
        isLeaving = false;
        if (toilet) toilet.Destroy();
        if (ufoRing) ufoRing.SetActive(false);
        if (ufoBeam) ufoBeam.SetActive(false);
        if (audioSpooky) audioSpooky.Stop();
        if (itsMagicParticles) itsMagicParticles.Stop(clear: true);
        Transform.SetPose(home.position, home.rotation);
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

    public void FireEvent(Function function) { }

    /// <summary>It takes the first toilet nearby that belongs to no mission; without one it only laughs.</summary>
    public void OnDiscoverUfo()
    {
        if (isLeaving) return;
        foreach (KrCargoManager.CargoRef piece in KrCargoManager.Instance.GetCargosById(WANTED_CARGO, excludeMissionObjects: true))
        {
            if (!piece.IsFree || Vector3.Distance(piece.Position, Transform.Position) > SEARCH_RADIUS) continue;
            Vector3 place = piece.Position;
            Quaternion turn = piece.Rotation;
            toilet = KrCargoManager.Instance.GetStaticObject(WANTED_CARGO);
            if (!toilet) break;
            KrCargoManager.Instance.DestroyCargoObject(piece.data.cargoUID);
            toilet.Transform.SetPose(place, turn);
            targetPos = place + new Vector3(0, hoverOffset, 0);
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
        KrEvents.GameStarted -= OnGameStarted;
        Hide();
        if (toilet) toilet.Destroy();
        base.OnDestroy();
    }
}
