using Kr;
using Kr.Engine;

namespace Journeys;

/// <summary>Somebody leaves the company and takes it up again, many times: nothing of the world that was left stays in memory.</summary>
public sealed class ComesAndGoes : Journey
{
    private const int Times = 6;

    /// <summary>Megabytes by which memory may grow each time, once all that is kept for good has been loaded.</summary>
    private const double Growth = 5;

    public override bool IsLong => true;

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        var managed = new List<double>();
        for (int i = 0; i < Times; i++)
        {
            TakeTheSeat();
            Pass(2);
            KrAdministration.Instance.InitRestartGame(saveProfile: true);
            AwaitCompanies();
            managed.Add(MeasureMemory());
            Console.WriteLine($"{managed[^1]:0} MB are left, {Scenes.FindAll<Component>(includeInactive: true).Count} components");
        }
        double grown = (managed[^1] - managed[1]) / (Times - 2);
        Check(grown < Growth, $"memory stays as it is, and doesn't grow by {grown:0.0} MB each time");
    }
}
