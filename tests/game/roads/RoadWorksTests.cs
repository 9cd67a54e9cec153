/*
 * Tests the road surface, whose vertices each have a state such as Sand, Paved or Compacted, and
 * the tasks that change it. The first tests lay a KrRoadParent directly and switch single
 * vertices, checking heights, allowed changes, the collider and saved states. The last one plays a
 * mission in which paving and then rolling work on the same section, and saves it halfway. All of
 * them use the flat grid from BuildSection, which is also registered as the template that the
 * tasks load.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.Roads;
using static Kr.Roads.KrRoadVertexState;

namespace Game.Tests;

public sealed class RoadWorksTests : MissionsFixture
{
    private const string Template = "RoadSections/Test";

    /// <summary>Vertices along each edge, a metre apart.</summary>
    private const int Edge = 5;

    /// <summary>
    /// In the grid of five by five, index 6 is x = 1, z = 1, the first vertex off the edge, while 0
    /// lies on the edge.
    /// </summary>
    private const int Inner = Edge + 1, Corner = 0;

    public RoadWorksTests() => Resources.Register(Template, static () => BuildSection());

    /// <summary>
    /// Makes 25 vertices and 4 by 4 squares of two triangles each. The last column and row start no
    /// square; the first square gives 0, 5, 1 and 1, 5, 6.
    /// </summary>
    private static SceneObject BuildSection()
    {
        var section = new SceneObject("Road") { Layer = (int)KrLayer.PavingGround };
        var mesh = new Mesh("Road")
        {
            Vertices = [.. Enumerable.Range(0, Edge * Edge).Select(static i => new Vector3(i % Edge, 0, i / Edge))],
            Indices = [.. Enumerable.Range(0, Edge * Edge).Where(static i => i % Edge < Edge - 1 && i / Edge < Edge - 1)
                .SelectMany(static i => new[] { i, i + Edge, i + 1, i + 1, i + Edge, i + Edge + 1 })],
        };
        section.Add<MeshRenderer>(r => r.Mesh = mesh);
        return section;
    }

    /// <summary>
    /// The start and target states are set before InitRoadParent, which also takes the saved
    /// states, if there are any.
    /// </summary>
    private static KrRoadParent Lay(KrRoadVertexState start, KrRoadVertexState target, KrRoadVertexState[]? saved = null)
    {
        KrRoadParent road = BuildSection().Add<KrRoadParent>(r =>
        {
            r.startState = start;
            r.targetState = target;
        });
        road.InitRoadParent(saved);
        return road;
    }

    private static float Height(KrRoadParent road, int vertex) => road.GetWorldPosition(vertex).Y;

    [Fact]
    public void Each_state_of_a_road_has_its_height_and_follows_only_on_some()
    {
        KrRoadParent road = Lay(Compacted, Paved);
        // Four by four metres make 16 square metres, and 16 * 0.05 * 0.112 gives a volume of
        // 0.0896, shared evenly by the 25 vertices.
        Assert.Equal((16, 16 * 0.05f * 0.112f), (road.SurfaceArea, road.CubicVolume));
        Assert.Equal(road.CubicVolume / 25, road.VertexWeight, 6);
        Assert.False(road.SetPosition(Inner, Paved), "on the old asphalt");
        Assert.True(road.SetPosition(Inner, Sand));
        Assert.Equal(-0.1f, Height(road, Inner), 4);
        Assert.False(road.SetPosition(Inner, Compacted), "rolled sand is no asphalt");
        Assert.True(road.SetPosition(Inner, Paved));
        // The height of 0.04 and the state of 1/25 are equal by chance: the state is the share of
        // vertices that have reached the target, here one.
        Assert.Equal((0.04f, 1 / 25f), (MathF.Round(Height(road, Inner), 4), road.State));
        Assert.True(road.SetPosition(Inner, Compacted));
        // Compacted is not the target of this road, so the vertex no longer counts and the state
        // falls back to 0.
        Assert.Equal((0, 0), (Height(road, Inner), road.State));

        Assert.True(road.SetPosition(Corner, Sand));
        Assert.Equal((Sand, 0), (road.VertexState[Corner], Height(road, Corner)));   // the edge joins what lies around

        road.ResetRoadParent();
        Assert.True(road.SetPosition(Inner, Sand));
        Assert.Equal(-0.1f, Height(road, Inner), 4);                                  // also after many switches
    }

    [Fact]
    public void Wheels_feel_a_milled_bed_only_when_all_of_it_is_there()
    {
        KrRoadParent road = Lay(Compacted, Sand);
        MeshCollider solid = road.Object.Add<MeshCollider>();
        // Starts at 1, so 24 of 25 vertices are milled and the collider must still have no mesh;
        // vertex 0 completes the bed.
        for (int i = 1; i < 25; i++) road.SetPosition(i, Sand);
        road.OnLateUpdate();
        Assert.Null(solid.Mesh);
        road.SetPosition(0, Sand);
        road.OnLateUpdate();
        Assert.NotNull(solid.Mesh);
    }

    [Fact]
    public void Saved_states_come_back_even_if_the_way_there_was_long()
    {
        KrRoadVertexState[] saved = [.. Enumerable.Repeat(Sand, 25)];
        // Sand cannot be switched to Compacted directly, as the first test shows, so a restore
        // that made one plain switch would lose this vertex.
        saved[Inner] = Compacted;
        saved[Inner + 1] = Paved;
        KrRoadParent road = Lay(Sand, Paved, saved);
        Assert.Equal(saved, road.VertexState);
        Assert.Equal((0, 0.04f, 1 / 25f), (Height(road, Inner), MathF.Round(Height(road, Inner + 1), 4), road.State));
        // Nine states do not fit 25 vertices. The cut list still holds the Compacted and the Paved
        // one, so finding only Sand shows that it is dropped as a whole.
        Assert.All(Lay(Sand, Paved, saved[..9]).VertexState, static state => Assert.Equal(Sand, state));
    }

    [Fact]
    public void Several_works_share_a_road_and_are_saved_half_done()
    {
        KrMission mission = Begin();
        KrConditionRoadWorks paving = Works(mission)[0];
        for (int i = 0; i < 12; i++) paving.Road!.SetPosition(i, Paved);
        Frames(mission, 2);
        // 12 of 25 vertices are 0.48, and divided by 0.9 that is a progress of about 0.533.
        Assert.Equal(12 / 25f / 0.9f, paving.Progress, 4);

        KrManagerBase.managerList = [KrMissionManager.Instance];
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        KrMissionPersistence saved = KrSerializableObjectManager.LoadMissionPersistence();
        mission.Object.DestroyNow();
        mission = Plan();
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.RestoreMission(saved));
        Frames(mission, 10);
        paving = Works(mission)[0];
        Assert.Equal(12, paving.Road!.stateCounter);

        SceneObject section = paving.Road.Object;
        for (int i = 0; i < 25; i++) paving.Road.SetPosition(i, Paved);
        Frames(mission, 5);
        KrConditionRoadWorks rolling = Works(mission)[1];
        // Rolling takes over the very object that paving used, but begins at 0, because its target
        // is Compacted and all vertices are only Paved.
        Assert.Equal((section, 0), (rolling.Road!.Object, rolling.Road.State));
        for (int i = 0; i < 25; i++) rolling.Road.SetPosition(i, Compacted);
        Frames(mission, 20);
        Assert.False(section, "nothing is left of it");
        // The expression gives 1 only when there is no current mission any more.
        Assert.Equal(1, KrMissionManager.Instance.currentMission ? 0 : 1);
    }

    private static KrMission Begin()
    {
        KrMission mission = Plan();
        Start(mission);
        return mission;
    }

    /// <summary>
    /// Rolling is a child task of paving, and both use the guid Lane, which lets them share one
    /// road.
    /// </summary>
    private static KrMission Plan() => Create([place => Work(place, Sand, Paved, rolling => Work(rolling, Paved, Compacted, null))]);

    private static KrConditionRoadWorks Work(SceneObject parent, KrRoadVertexState start, KrRoadVertexState target,
        Func<SceneObject, KrMissionCondition>? next)
    {
        var place = new SceneObject("Road works", parent);
        return place.Add<KrConditionRoadWorks>(work =>
        {
            work.guid = "Lane";
            work.templatePath = Template;
            // Any target other than Paved makes it a rolling task.
            work.type = target == Paved ? KrConditionRoadWorks.RoadWorksType.Paving : KrConditionRoadWorks.RoadWorksType.Rolling;
            work.startRoadState = start;
            work.targetRoadState = target;
            if (next is not null) work.conditions.Add(next(place));
        });
    }

    /// <summary>
    /// Collects the tasks of the first step with paving before rolling, which the test relies on
    /// when it picks them by index. The cast fails if another kind of task is among them.
    /// </summary>
    private static List<KrConditionRoadWorks> Works(KrMission mission)
    {
        var all = new List<KrMissionCondition>();
        mission.submissions[0].GetAllChildConditions(all);
        return all.ConvertAll(static task => (KrConditionRoadWorks)task);
    }
}
