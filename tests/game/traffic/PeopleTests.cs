/*
 * Moves the camera between two streets 900 metres apart and checks that people stand near it after
 * a single update of the spawner. There are exactly as many walkers as the population asks for, so
 * those of the street left behind must be taken along.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.TrafficSystem;

namespace Game.Tests;

public sealed class PeopleTests : MachinesFixture
{
    private static readonly Vector3 town = new(500, 10, 500);

    [Fact]
    public void Where_the_view_leaps_to_people_are_about_at_once()
    {
        const int Many = 12;
        const float Apart = 900;
        AddInputAndCamera();
        Vector3 eye = town;
        // Reads the captured eye anew whenever the action runs, so changing the variable moves the
        // camera in the next frame.
        KrCameraManager.Instance.SetCameraAction(_ => KrCameraManager.CurrentCamera!.Transform.Position = eye, hideUI: false,
            unscaledDeltaTime: false, isCinematic: false);
        Frames(2);
        KrAgent[] people = [.. Enumerable.Range(0, Many).Select(static _ => new SceneObject("walker").Add<KrAgent>())];
        var spawner = new KrAgentSpawner([Street(0), Street(Apart)]) { minPopulation = Many, maxPopulation = Many };
        spawner.Use([.. people]);
        spawner.SetActive(true);
        foreach (float place in new[] { Apart, 0, Apart })
        {
            eye = town + new Vector3(place, 0, 0);
            Frames(1);
            spawner.OnUpdate(Clock.Step);
            // The street is 400 metres long, so walkers spread over its whole length would fail
            // this.
            Assert.Equal(Many, people.Count(walker => walker.Object.ActiveSelf && Vector3.Distance(walker.Transform.Position, eye) < 80));
        }

        static KrPath Street(float east) => new([town + new Vector3(east - 200, 0, 5), town + new Vector3(east + 200, 0, 5)], 3);
    }
}
