using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

/// <summary>Teeth at a dozer's rear that tear furrows into hard ground.</summary>
public class KrRipComponent : KrMachineComponent, IKrMovementBlocker, IKrContextMenuPart
{
    private const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
    private const TerrainDataState Ripped = TerrainDataState.TOUCHED | TerrainDataState.RIPPED;

    /// <summary>Texels to each side of a tooth up to which it breaks the ground.</summary>
    private const int Reach = 2;

    /// <summary>The tip of the middle tooth in the part's own space.</summary>
    public Vector3 ripPosition;

    /// <summary>Lowers the ripper towards state 1. Without one it is the part on the same object.</summary>
    public KrMovementComponent? movementComponent;

    public int numberOfSpikes = 1;

    /// <summary>Metres from one tooth to the next.</summary>
    public float offset = 0.9f;

    /// <summary>Top speed in km/h while the ripper is in the ground.</summary>
    public float maxWorkSpeed = 6;

    /// <summary>Beyond this state, away from the middle, the speed is limited; 0.5 never limits it.</summary>
    public float workSpeedStateThreshold = 0.5f;

    /// <summary>The part whose state is compared with <see cref="workSpeedStateThreshold"/>.</summary>
    public KrMovementComponent? workSpeedCheckComponent;

    public readonly KrComponentSoundDataHodler soundData = new();

    private bool triggeredWorkSpeedSlowDown, hasRipped;

    /// <summary>Until it has looked: a ripper that was saved in the ground stays there.</summary>
    private bool onSite = true;
    private Vector3 lastPosition;
    private float lastMovementState;

    /// <summary>The ripper has been let down.</summary>
    public bool IsRipping => movementComponent && movementComponent.IsAutoMovingExtended;

    [Unused] public bool IsTriggeredWorkSpeedSlowDown => triggeredWorkSpeedSlowDown;

    public bool CanMove => onSite;

    public string TellMeWhy => onSite ? "" : KrText.MovementBlocker_NotOnSite.Translate();

    public override void InitComponent()
    {
        if (!movementComponent) movementComponent = Get<KrMovementComponent>();
        if (!movementComponent) Log.Error("no Movement Component", Object);
        if (!workSpeedCheckComponent) workSpeedCheckComponent = movementComponent;
        lastPosition = Transform.Position;
    }

    public void ToggleRipper()
    {
        if (movementComponent) movementComponent.ToggleAutoInput();
    }

    public override void UpdateComponent()
    {
        Vector3 place = Transform.Position, way = place - lastPosition;
        float state = movementComponent ? movementComponent.state : 0, moved = MathF.Abs(state - lastMovementState);
        lastPosition = place;
        lastMovementState = state;
        onSite = KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out _);
        hasRipped = false;
        if (way.LengthSquared() > 1e-5f || moved > 0.001f)
            for (int i = 0; i < numberOfSpikes; i++)
                Rip(Transform.ToWorldPoint(ripPosition + new Vector3((i - numberOfSpikes / 2) * offset, 0, 0)));
        soundData.soundVelocity = hasRipped ? way.Length() : 0;
        LimitSpeed();
    }

    /// <summary>Draws a furrow; what is torn out lies to both sides of it.</summary>
    private void Rip(Vector3 tip)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(tip);
        KrTerrain? ground = at.terrain;
        if (!ground) return;
        float cut = ground.GetHeightAtIndex(at.x, at.y) - tip.Y;
        if (cut <= 0 || (ground.GetTopStateAtTextureIndex(at.x, at.y) & TerrainDataState.UNDIGABLE) != 0) return;
        hasRipped = true;
        GroundType material = ground.GetSurfaceType(at.x, at.y);
        Vector3 aside = Vector3.Normalize(Transform.Right with { Y = 0 }) * Texel;
        float torn = -ground.SetHeightDeltaAtTextureIndex(at.x, at.y, -cut, material, true);
        Break(at);
        float laid = Heap(at, tip + aside * Reach, torn / 2, material) + Heap(at, tip - aside * Reach, torn / 2, material);
        if (torn - laid > 0) at.TopTerrain!.SetHeightDeltaAtTextureIndex(at.x, at.y, torn - laid, material, true);
        for (int i = 1; i < Reach; i++)
        {
            Loosen(tip + aside * i);
            Loosen(tip - aside * i);
        }
    }

    private static float Heap(in KrTerrainTextureIndex furrow, Vector3 place, float height, GroundType material)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
        KrTerrain? ground = at.terrain;
        if (!ground || at == furrow) return 0;
        float laid = ground.SetHeightDeltaAtTextureIndex(at.x, at.y, height, ground.GetLaidType(at.x, at.y, material), true);
        Break(at);
        return laid;
    }

    private static void Break(in KrTerrainTextureIndex at)
    {
        KrTerrain ground = at.TopTerrain!;
        ground.AddStateAtTextureIndex(at.x, at.y, Ripped, true);
        ground.RemoveStateAtTextureIndex(at.x, at.y, TerrainDataState.COMPACTED, true);
    }

    /// <summary>Between furrow and ridge the ground cracks.</summary>
    private static void Loosen(Vector3 place)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
        if (at.terrain) at.terrain.RemoveStateAtTextureIndex(at.x, at.y, TerrainDataState.COMPACTED, true);
    }

    private void LimitSpeed()
    {
        if (workSpeedStateThreshold == 0.5f || !workSpeedCheckComponent) return;
        float state = workSpeedCheckComponent.state;
        bool isDown = workSpeedStateThreshold < 0.5f ? state < workSpeedStateThreshold : state > workSpeedStateThreshold;
        // The machine's blade lifts the limit when it has cut enough, and so does everybody who leaves the machine.
        if (isDown && machine.SpeedLimit == 0) machine.SpeedLimit = maxWorkSpeed;
        else if (!isDown && triggeredWorkSpeedSlowDown) machine.SpeedLimit = 0;
        triggeredWorkSpeedSlowDown = isDown;
    }

    public override void FixedUpdateComponent() => soundData.ProcessAudio();

    // The ripper in the machine's menu.

    public int ContextMenuRank => 1;

    public void OfferToDriver(KrMachineContextMenu menu) =>
        menu.Offer(menu.Entry(2, KrSprite.x50_Icons_ToggleRipper, KrText.toggleRipper,
            () => IsRipping ? Function.Machine_DisableRipping : Function.Machine_EnableRipping, ContextMenuItemToggleRipper),
            CanMove, KrText.MovementBlocker_NotOnSite);

    public void ContextMenuItemToggleRipper() => ToggleRipper();
}
