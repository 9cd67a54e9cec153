using Kr.Localization;
using Kr.MachineSystem;
using Kr.Sound;
using Kr.UI;
using Kr.VisualFx;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr;

/// <summary>A medal that floats in the world. The player taps it; then it spins up and bursts.</summary>
public partial class KrCollectibleItem : KrBehaviour, IKrContextMenu
{
    private const float BurstTime = 4, BobHeight = 0.35f, BobSpeed = 0.1f;

    /// <summary>Metres from which a driver is told how to pick it up, and seconds until he is told again.</summary>
    private const float HintReach = 25, HintPause = 120;

    /// <summary>Metres between a machine's middle and the medal at which the driver has it, without a click.</summary>
    private const float DriveReach = 8;
    private const int HintTime = 6, HintID = -62;

    private static double toldAt = double.MinValue;

    /// <summary>What the driver has been told. It goes with the medal.</summary>
    private KrUIMessageWindow.KrUIMessageWindowData? hint;

    /// <summary>Degrees per second.</summary>
    public static float rotationSpeed = 25;

    /// <summary>The child that spins, bobs and bursts.</summary>
    public Transform meshRef = null!;
    public Material? highlightMaterial;

    /// <summary>How large it is over the seconds of the burst.</summary>
    public Curve explosionSize = new();

    private readonly List<Item> contextItems = [];
    private Vector3 cachedPosition, cachedScale = Vector3.One;
    private bool aboutToExplode;
    private float explosionTimer;
    private MeshRenderer? shape;

    /// <summary>The number of its place; -1 while it waits in the pool.</summary>
    public int ListIndex { get; private set; } = -1;

    public bool IsBursting => aboutToExplode;

    public int Priority => 6;

    public bool IsActive => !aboutToExplode;

    public Vector3 Position => Transform.Position;

    public Collider[] ContextColliders { get; private set; } = [];

    public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Collectable;

    public string MenuName => KrText.CollectibleMedal.Translate();

    public bool IsSelected { get; set; }

    public override void Init()
    {
        ContextColliders = [.. Object.GetAllInChildren<Collider>(includeInactive: true)];
        contextItems.Clear();
        contextItems.Add(new Item(OnDiscoverCollectible, static () => KrText.collectCollectible.Translate(), Function.Collectible_Discover)
        {
            itemIndex = 0,
            spriteName = KrSprite.x50_Icons_Help,
            ContextMenu = this,
        });
        shape = GetInChildren<MeshRenderer>(includeInactive: true);
        Texture? mirrored = KrVisualFxSystem.Instance ? KrVisualFxSystem.Instance.GetCubeMap(KrVisualFxSystem.CubeMapAreas.EVOI) : null;
        if (shape && shape.Material && mirrored) shape.Material.Values.Set("_CubeMap", mirrored);
    }

    public List<Item> GetContextItems() => contextItems;

    /// <summary>A tap collects it at once, so nothing is chosen in a menu.</summary>
    public void FireEvent(Function function) { }

    public void SetActive(bool active, int listIndex)
    {
        ListIndex = listIndex;
        Object.SetActive(active);
        if (active)
        {
            RegisterForUpdate(KrLocationManager.Instance);
            KrUIContextMenu.RegisterCollider(this);
            return;
        }
        aboutToExplode = false;
        explosionTimer = 0;
        meshRef.LocalScale = Vector3.One;
        TakeHintBack();
        KrUIContextMenu.UnregisterCollider(this);
        UnregisterFromUpdate();
    }

    public void OnDiscoverCollectible() => KrLocationManager.Instance.CollectibleItemFound(this);

    public void SelfDestruct()
    {
        aboutToExplode = true;
        TakeHintBack();
        KrSoundManager.PlayUISound(KrUISoundId.COLLECTIBLE_SPIN_UP);
    }

    public override void OnUpdate()
    {
        if (aboutToExplode) Burst();
        else Float();
    }

    private void Float()
    {
        Spin(rotationSpeed * Clock.Delta);
        Vector3 toMedal = meshRef.Position - KrCameraManager.CameraPositionBuffered;
        if (KrLocationManager.flipCollectible && Vector3.Dot(meshRef.Forward, toMedal) < 0) Spin(180);
        cachedPosition.Y = BobHeight * (float)Math.Sin(rotationSpeed * BobSpeed * Clock.Now);
        meshRef.LocalPosition = cachedPosition;
        if (IsMachineWithin(DriveReach) && KrAdministration.GameRunning) OnDiscoverCollectible();
        else TellHowToPickUp();
    }

    private bool IsMachineWithin(float metres) => KrMachineManager.CurrentMachine is { } machine
        && Vector3.DistanceSquared(machine.GetPosition(), Transform.Position) < metres * metres;

    /// <summary>Some hang where no machine comes.</summary>
    private void TellHowToPickUp()
    {
        if (!IsSeenFromNearby())
        {
            TakeHintBack();
            return;
        }
        if (Clock.UnscaledNow < toldAt + HintPause || !KrAdministration.GameRunning) return;
        toldAt = Clock.UnscaledNow;
        hint = new(KrText.hint_medal.Translate(), HintTime, HintID);
        KrUIWindowController.ShowMessageWindow(hint);
    }

    private bool IsSeenFromNearby()
    {
        if (!IsMachineWithin(HintReach)) return false;
        Camera? camera = KrCameraManager.CurrentCamera;
        if (!camera) return false;
        Vector3 place = camera.WorldToView(Transform.Position);
        return place.Z > 0 && place.X is > 0 and < 1 && place.Y is > 0 and < 1;
    }

    private void TakeHintBack()
    {
        if (hint is null) return;
        KrUIWindowController.TakeBack(hint);
        hint = null;
    }

    private void Burst()
    {
        Spin(rotationSpeed * (Clock.Delta + explosionTimer));
        explosionTimer += Clock.Delta;
        meshRef.LocalScale = cachedScale * explosionSize.Evaluate(explosionTimer);
        if (explosionTimer > BurstTime) EndIt();
    }

    private void Spin(float degrees) => meshRef.LocalRotation *= Turn.Euler(0, degrees, 0);

    private void EndIt()
    {
        Vector3 place = Transform.Position;
        aboutToExplode = false;
        explosionTimer = 0;
        cachedScale = Vector3.One;
        meshRef.LocalScale = Vector3.One;
        KrLocationManager.Instance.CleanUpCollectible(this);
        KrSoundManager.PlayUISound(KrUISoundId.COLLECTIBLE_EXPLODE);
        KrLocationManager.Instance.StartRoutine(Medals.ShowPoof(place));
    }

    /// <summary>Draws the medal's outline where it can be seen, brighter while it is chosen.</summary>
    public void DrawHighlight()
    {
        if (!highlightMaterial || !shape || !shape.Mesh) return;
        highlightMaterial.Enable("DISABLE_PINGPONG_EFFECT", IsSelected);
        Draw.Mesh(shape.Mesh, meshRef.LocalToWorld, highlightMaterial, shadows: ShadowCasting.Off);
    }

    protected override void OnDestroy()
    {
        KrUIContextMenu.UnregisterCollider(this);
        base.OnDestroy();
    }
}
