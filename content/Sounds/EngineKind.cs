namespace Kr.Content.Sounds;

/// <summary>What an engine is like to the ear.</summary>
/// <param name="Cylinders">Six for most, three or four for small ones, eight for the biggest.</param>
/// <param name="Idle">Revolutions per minute when idling.</param>
/// <param name="Pipe">Metres of exhaust pipe; long ones sound deep.</param>
/// <param name="Muffler">Pitch above which the silencer swallows most.</param>
/// <param name="Clatter">How hard it nails and how much its valves are heard, about 1.</param>
/// <param name="Rush">Cooling fan and intake, about 1.</param>
/// <param name="Whine">Teeth that mesh in each turn: pumps and gears sing with the speed.</param>
/// <param name="Limp">How unlike each other its cylinders are, 0 to 1. Makes the rumble.</param>
/// <param name="Roar">
/// Decibels that full load adds. What drives pumps all day runs at a set speed and roars less than what pulls a load up a hill.
/// </param>
public sealed record EngineKind(string Name, int Cylinders, int Idle, double Pipe, double Muffler, double Clatter, double Rush, int Whine,
    double Limp, int Seed, double Roar = 8)
{
    private const double Highest = 2200;

    /// <summary>Revolutions per minute that have loops of their own, evenly spaced to the ear between idling and full speed.</summary>
    public int[] Speeds => Array.ConvertAll([1, 2, 3], step => (int)Math.Round(Idle * Math.Pow(Highest / Idle, step / 4.0)));
}
