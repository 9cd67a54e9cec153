using Kr.Persistence;
using Kr.TrafficSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.Content.World.Sites;

/// <summary>
/// A group of people on a finished site. They move a little, each group in its own time, and go home in the evening: the children first.
/// </summary>
internal sealed class SiteVisitors : Component, IFrameHook
{
    /// <summary>Metres at which simpler figures take over, and beyond which nobody is seen.</summary>
    private const float Reach = 40, SeenFrom = 170;

    /// <summary>Seconds from one pose to the other and back, and by how many each group is slower than the one before.</summary>
    private const float Round = 3.7f, Slower = 1.3f;

    /// <summary>What the shader still takes for this pose, and not for the beginning of the next.</summary>
    private const float Most = 0.998f;

    /// <summary>Shares of the day from which and until which each group is out: seven until nine, eleven, and one at night.</summary>
    private static readonly (float From, float Until)[] hours = [(0.29f, 0.875f), (0.31f, 0.96f), (0.27f, 0.04f)];

    private static readonly ShaderValue step = "_VertexDeformationAmount";

    private static readonly Material people = new("Belt", "people");

    private readonly ShaderValues values = new();
    private MeshRenderer? shown;
    private int group;
    private float seconds, stride;

    /// <summary>Whether a group is out at a time of the day, which runs from 0 to 1.</summary>
    internal static bool IsOut(int group, float daytime)
    {
        var (from, until) = hours[group % hours.Length];
        return until > from ? daytime >= from && daytime < until : daytime >= from || daytime < until;
    }

    public void OnFrame()
    {
        ComeAndGo();
        if (!shown || !shown!.IsVisible) return;
        seconds += Clock.Delta;
        values.Set(step, Most * (0.5f - 0.5f * MathF.Cos(seconds * MathF.Tau / stride)));
    }

    internal void Show(KrCrowdData crowd)
    {
        group = crowd.Group;
        stride = crowd.Stride > 0 ? crowd.Stride : Round + group * Slower;
        shown = Object.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = crowd.Mesh;
            renderer.FarMesh = crowd.FarMesh;
            renderer.FarDistance = Reach + crowd.Mesh.Bounds.Size.Length() / 2;
            renderer.EndDistance = SeenFrom + crowd.Mesh.Bounds.Size.Length() / 2;
            renderer.Material = people;
            renderer.Values = values;
            renderer.Dirt = 0.1f;
            renderer.Enabled = IsOut(group, KrVisualFxSystem.Instance ? KrVisualFxSystem.Instance.CurrentDaytime : 0.5f);
        });
    }

    /// <summary>When nobody looks. In a film they stay, even if it turns to night.</summary>
    private void ComeAndGo()
    {
        if (!shown || !KrVisualFxSystem.Instance) return;
        bool isOut = IsOut(group, KrVisualFxSystem.Instance.CurrentDaytime);
        if (isOut == shown!.Enabled) return;
        bool isSeen = KrAdministration.CinematicActive
            || !KrUIWindowController.IsBlack && (shown.IsVisible || KrTrafficSystemManager.IsSeen(Transform.Position));
        if (!isSeen) shown.Enabled = isOut;
    }
}
