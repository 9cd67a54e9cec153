using System.Runtime.CompilerServices;
using Kr.Content.Missions;
using Kr.Engine;

namespace Content.Tests;

public sealed class MissionMemoryTests : IDisposable
{
    private const string Mission = "EVOI_Roadworks_50x25_01", Result = "Finished";

    private static readonly TimeSpan mostTime = TimeSpan.FromSeconds(60);

    private SceneObject? mission;

    public void Dispose() => GameLoop.Reset();

    /// <summary>No step may wait for a model, and none may stay when the mission is given up.</summary>
    [Fact]
    public void Models_stay_in_memory_as_long_as_their_mission_is_played()
    {
        MissionPlan plan = Array.Find(AllMissions.Plans, static plan => plan.Id == Mission)!;
        plan.RegisterProps();
        plan.RegisterStages();
        mission = plan.Open();
        mission.SetActive(false); // its steps would want a whole game
        WeakReference shown = ShowResult();
        Collect();
        Assert.True(shown.IsAlive, "the running mission keeps its models");

        mission.DestroyNow(); // it is still held, as by a window that tells of its end
        Assert.True(SpinWait.SpinUntil(() => !IsKept(shown), mostTime), "the models go with the mission");
    }

    /// <summary>On its own, so that nothing on the test's stack holds the mesh.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference ShowResult()
    {
        SceneObject thing = Resources.Create(MissionPlan.PathOfProp(Mission, Result))!;
        Mesh mesh = thing.GetInChildren<MeshRenderer>()!.Mesh!;
        Assert.NotEmpty(mesh.Vertices);
        thing.DestroyNow();
        return new(mesh);
    }

    private static bool IsKept(WeakReference mesh)
    {
        Collect();
        return mesh.IsAlive;
    }

    private static void Collect()
    {
        GameLoop.Frame(0.02f);
        GameLoop.EndFrame();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
    }
}
