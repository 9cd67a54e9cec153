using Kr.Localization;
using Kr.VisualFx;

namespace Kr.UI;

/// <summary>A text that stands in the world: a sign, or the label of a building.</summary>
public sealed class KrUIWorldText : KrUIText
{
    /// <summary>Raised whenever a text has been set, also by a change of the language.</summary>
    public event Action<KrUIWorldText>? textHasChanged;

    /// <summary>The light of the lamps round it falls on its board.</summary>
    [Unused] public bool needsLightmap;

    private MeshRenderer? board;

    private const float PixelsPerMetre = 140, Edge = 0.06f;

    private static readonly ShaderValue picture = "_MainTex";

    protected override void OnEnable()
    {
        base.OnEnable();
        ApplyLightMapValue();
        KrQualitySettings.onQualitySettingsChanged += OnQualitySettingsChanged;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
        if (board) board.Values = null;
    }

    private void OnQualitySettingsChanged(KrQualitySettings.KrGraphicSettings newSettings) => ApplyLightMapValue();

    public void ApplyLightMapValue()
    {
        if (!board) return;
        if (!needsLightmap) board.Values = null;
        else if (KrVisualFxSystem.Instance)
            KrVisualFxSystem.BindLightMap(board, board.Transform.Position.GetTilePosition(), isGlobal: false);
    }

    public override string Content
    {
        get => base.Content;
        set
        {
            base.Content = value;
            textHasChanged?.Invoke(this);
        }
    }

    // What the text is written on.

    /// <summary>Puts up a board whose front looks along its z axis. The text is as large as the board allows.</summary>
    public static KrUIWorldText PutUp(SceneObject parent, string name, Vector3 at, float yaw, Vector2 metres, Color board, Color ink)
    {
        Vector2 size = metres * PixelsPerMetre;
        var texture = new Texture((int)size.X, (int)size.Y) { Wrap = TextureWrap.Clamp };
        var material = new Material("Lit", name);
        material.Values.Set(picture, texture);
        var sign = new SceneObject(name, parent);
        sign.Transform.SetLocalPose(at, Turn.Euler(0, yaw, 0));
        MeshRenderer front = sign.Add<MeshRenderer>(r =>
        {
            r.Mesh = Front(metres);
            r.Material = material;
            r.Shadows = ShadowCasting.Off;
            r.EndDistance = 250;
        });

        // The canvas keeps the place of its own pixels, so it cannot hang below a thing that moves.
        SceneObject sheet = UiRect.Create(name + " (sheet)");
        sheet.KeepAcrossScenes = true; // it goes when the board goes
        sheet.Add<Canvas>(c =>
        {
            c.Space = CanvasSpace.Texture;
            c.Target = texture;
        });
        sign.Add<Sheet>(s => s.sheet = sheet);
        Image ground = sheet.AddChild<Image>("Ground");
        ground.UiRect.Stretch();
        ground.Color = board;
        KrUIWorldText text = sheet.AddChild<KrUIWorldText>("Text");
        text.board = front;
        float edge = MathF.Min(size.X, size.Y) * Edge;
        text.UiRect.Stretch(edge * 2, edge, edge * 2, edge);
        text.Color = ink;
        text.Font = Fonts.Bold;
        text.Align = TextAlign.Center;
        text.Wraps = false;
        text.IsAutoSized = true;
        text.MinSize = 8;
        text.MaxSize = size.Y * 0.8f;
        return text;
    }

    private static Mesh Front(Vector2 size)
    {
        float x = size.X / 2, y = size.Y / 2;
        var mesh = new Mesh("Board")
        {
            Vertices = [new(-x, -y, 0), new(x, -y, 0), new(x, y, 0), new(-x, y, 0)],
            Normals = [Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ],
            Uv = [new(1, 0), new(0, 0), new(0, 1), new(1, 1)],
            Indices = [0, 1, 2, 0, 2, 3],
        };
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>The sheet shares the life of its board.</summary>
    private sealed class Sheet : Component
    {
        public SceneObject? sheet;

        protected override void OnEnable() => sheet!.SetActive(true);

        protected override void OnDisable()
        {
            if (sheet != null) sheet.SetActive(false);
        }

        protected override void OnDestroy()
        {
            if (sheet != null) sheet.Destroy();
        }
    }
}
