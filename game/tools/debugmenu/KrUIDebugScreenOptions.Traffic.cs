/*
 * Puts the controls for cars, people and birds on the options page and keeps them in step with
 * their systems. AddTraffic makes the controls and must run before FillTraffic, which reads the
 * present state into them. The two population buttons go through ChangePopulation, which calls
 * ShowPopulation to rewrite the count.
 */
using Kr.TrafficSystem;

namespace Kr.UI;

// Cars, people and birds.
public sealed partial class KrUIDebugScreenOptions
{
    private const int PeopleStep = 2;

    public KrUIToggle toggleNpcTraffic = null!, toggleNpcPedestrians = null!;

    /// <summary>Seen only where there are birds.</summary>
    public KrUIToggle toggleBoids = null!;

    public KrUIButton buttonDecreasePedestrians = null!, buttonIncreasePedestrians = null!;
    public KrUIText labelPedestrianCount = null!;

    partial void AddTraffic(DebugSheet sheet)
    {
        // This switch is inverted: on means the traffic system is disabled, which is why
        // FillTraffic reads SystemDisabled into it.
        toggleNpcTraffic = sheet.Toggle("No traffic", KrTrafficSystemManager.DisableTrafficSystem);
        toggleNpcPedestrians = sheet.Toggle("People in the streets", KrAgentManager.SetPedestriansActive);
        buttonDecreasePedestrians = sheet.Button("Fewer people", () => ChangePopulation(-PeopleStep));
        buttonIncreasePedestrians = sheet.Button("More people", () => ChangePopulation(PeopleStep));
        labelPedestrianCount = sheet.Label();
        toggleBoids = sheet.Toggle("Birds", static on => KrQualitySettings.Boids = on);
    }

    partial void FillTraffic()
    {
        toggleNpcTraffic.SetQuietly(KrTrafficSystemManager.SystemDisabled);
        toggleNpcPedestrians.SetQuietly(KrAgentManager.isActive);
        ShowPopulation();
        toggleBoids.Object.SetActive(Boids.Exists); // the menu is older than the world
        toggleBoids.textLabel!.Object.SetActive(Boids.Exists);
        toggleBoids.SetQuietly(Boids.Active);
    }

    private void ChangePopulation(int by)
    {
        // The step is signed, -2 or 2 from the buttons. The label is rewritten only when
        // SetSpawnerLimits returns true.
        if (KrAgentManager.SetSpawnerLimits(by)) ShowPopulation();
    }

    private void ShowPopulation()
    {
        // With no spawner for EVO1 the label keeps its former text.
        if (KrAgentManager.GetSpawner(KrEVOStage.EVO1) is not { } spawner) return;
        labelPedestrianCount.Content =
            $"Evo1: #{spawner.GetAgentCount()}\nMin: {spawner.minPopulation} / Max: {spawner.maxPopulation}";
    }
}
