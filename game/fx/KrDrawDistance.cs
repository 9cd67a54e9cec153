using Kr.Persistence;

namespace Kr;

/// <summary>
/// On the main camera: lets a second one draw the world beyond the near tiles, at a lower resolution, as the backdrop of its picture. It is
/// off unless somebody switches it on: for slow GPUs.
/// </summary>
public sealed class KrDrawDistance : Component, ILateFrameHook
{
    /// <summary>What only the second camera sees, and what both do.</summary>
    private const uint Distance = 1u << (int)KRCullingLayer.DistanceLOD | 1u << (int)KRCullingLayer.StaticTerrain,
        Shared = 1u << (int)KrLayer.Water;

    /// <summary>Metres to the hills on the horizon, and to the end of the near tiles.</summary>
    private const float Horizon = 12_000, NearTiles = 450;

    /// <summary>Size of the second picture relative to the screen.</summary>
    public float rtScale = 0.75f;

    private Camera? m_Camera, m_distanceCamera;
    private RenderTexture? m_RT;
    private uint maskBefore;
    private float farBefore;

    /// <summary>The distance as it was drawn last.</summary>
    public RenderTexture? Picture => m_RT;

    private int PictureWidth => (int)(Display.Width * rtScale);

    private int PictureHeight => (int)(Display.Height * rtScale);

    /// <summary>Makes the second picture anew.</summary>
    public void SetupRt()
    {
        if (!m_Camera || !m_distanceCamera) return;
        if (m_RT) m_RT.Destroy();
        m_RT = new RenderTexture(PictureWidth, PictureHeight);
        m_distanceCamera.Target = m_RT;
        m_Camera.Backdrop = m_RT;
    }

    [Unused] public void OnSetAA() => SetupRt();

    /// <summary>Both cameras look through the same lens, at a screen that may have changed its size.</summary>
    public void OnLateFrame()
    {
        if (!m_distanceCamera || !m_Camera) return;
        m_distanceCamera.FieldOfView = m_Camera.FieldOfView;
        if (m_RT && (m_RT.Width != PictureWidth || m_RT.Height != PictureHeight)) SetupRt();
    }

    protected override void OnEnable()
    {
        m_Camera = Get<Camera>();
        if (!m_Camera) return;
        maskBefore = m_Camera.LayerMask;
        farBefore = m_Camera.Far;
        m_Camera.LayerMask &= ~Distance;
        m_Camera.Far = NearTiles;
        m_distanceCamera = new SceneObject("distanceCamera", Object).Add<Camera>(camera =>
        {
            camera.Order = m_Camera.Order - 1;
            camera.Far = Horizon;
            camera.Near = m_Camera.Near;
            camera.FieldOfView = m_Camera.FieldOfView;
            camera.LayerMask = Distance | Shared;
            camera.ShowsShadows = false;
        });
        SetupRt();
    }

    protected override void OnDisable()
    {
        if (m_Camera)
        {
            m_Camera.Backdrop = null;
            m_Camera.LayerMask = maskBefore;
            m_Camera.Far = farBefore;
        }
        if (m_distanceCamera) m_distanceCamera.Object.Destroy();
        if (m_RT) m_RT.Destroy();
        m_RT = null;
    }
}
