/*
 * Measures the physics engine under a load that is the same in every run of the program. SetUp
 * fills the scene with ground cells, excavators, loose boxes and standing boxes; each Run then
 * disturbs a few of them and lets one Frame work it out. The field step decides which boxes move,
 * which cell is replaced and which way the machines drive, while the fixed seed settles where the
 * standing boxes go. One heights buffer serves all cells, so Shape has to fill it before
 * SetHeights is called.
 */
using System.Numerics;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>
/// One physics step with its frame: ten machines of which two work, 300 loose pieces, 2,000 standing colliders of which some are
/// moved as the player travels, and a cell of ground replaced in every fifth step.
/// </summary>
internal sealed class PhysicsStep : Benchmark
{
    /// <summary>
    /// Cells of 25 m with 51 samples along an edge have a height every 0.5 m.
    /// </summary>
    private const int Cells = 8, PerEdge = 51;

    private readonly List<PlainExcavator> machines = [];
    private readonly List<GroundCollider> ground = [];
    private readonly List<BoxCollider> standing = [];
    private readonly float[] heights = new float[PerEdge * PerEdge];
    private Random random = new(5);
    private int step;

    public override string Name => "physics";

    public override void SetUp()
    {
        machines.Clear();
        ground.Clear();
        standing.Clear();
        random = new Random(5);
        // Cell indices run from -4 to 3 on both axes, so the ground reaches from -100 to 100.
        for (int i = 0; i < Cells * Cells; i++) ground.Add(Cell(i % Cells - Cells / 2, i / Cells - Cells / 2));
        for (int i = 0; i < 10; i++) machines.Add(Machine(i));
        // Three layers of 100 pieces: numbers 0, 100 and 200 share a column at heights 0.8, 1.9
        // and 3.0, each 0.1 further along x.
        for (int i = 0; i < 300; i++) Piece(new(i % 20 * 3 - 30 + 0.1f * (i / 100), 0.8f + i / 100 * 1.1f, i / 20 % 5 * 3 - 6));
        for (int i = 0; i < 2000; i++)
        {
            var box = new SceneObject("Standing") { Layer = 3 };
            standing.Add(box.Add<BoxCollider>());
            Stand(standing[i]);
        }
    }

    private GroundCollider Cell(int x, int z)
    {
        var cell = new SceneObject("Ground");
        cell.Transform.Position = new(x * 25, 0, z * 25);
        Shape(x, z, 0);
        GroundCollider collider = cell.Add<GroundCollider>();
        collider.SetHeights(heights);
        return collider;
    }

    /// <summary>
    /// The wave depends on world positions, so neighbours of equal depth meet without a step:
    /// sample 50 of cell 0 and sample 0 of cell 1 both lie at 25.
    /// </summary>
    private void Shape(int x, int z, float sunk)
    {
        for (int i = 0; i < heights.Length; i++)
        {
            float u = x * 25 + i % PerEdge * 25f / (PerEdge - 1), v = z * 25 + i / PerEdge * 25f / (PerEdge - 1);
            heights[i] = 0.05f * MathF.Sin(u * 0.7f) * MathF.Cos(v * 0.9f) - sunk;
        }
    }

    /// <summary>Every other machine has 25 small parts more: hoses, lamps, covers.</summary>
    private static PlainExcavator Machine(int number)
    {
        var machine = new PlainExcavator(new(number % 5 * 18 - 36, 0.3f, number / 5 * 40 - 20));
        for (int k = 0; k < 25 && number % 2 == 0; k++)
        {
            var extra = new SceneObject("Extra", machine.Upper.Object) { Layer = 1 };
            // A grid of 5 by 5 whose boxes begin at 1.95, just clear of the upper part's own box,
            // which ends at 1.9.
            extra.Transform.LocalPosition = new(-1.5f + k % 5 * 0.7f, 2.1f, -2.5f + k / 5 * 0.7f);
            extra.Add<BoxCollider>(b => b.Size = new(0.3f));
            extra.Add<Body>(b => b.Mass = 0.03f);
            extra.Add<FixedJoint>(j => j.ConnectedBody = machine.Upper);
        }
        return machine;
    }

    private static void Piece(Vector3 at)
    {
        var piece = new SceneObject("Piece") { Layer = 4 };
        piece.Transform.Position = at;
        piece.Add<BoxCollider>();
        piece.Add<Body>(b =>
        {
            b.Mass = 0.8f;
            b.Interpolate = true;
        });
        piece.Add<Impact>();
    }

    private void Stand(BoxCollider box)
    {
        // The last factor is -1 or 1, which puts the box 45 to 75 to either side, away from where
        // machines and pieces start.
        box.Transform.Position = new(random.NextSingle() * 180 - 90, 0.5f, (random.NextSingle() * 30 + 45) * (random.Next(2) * 2 - 1));
        box.Size = new(1 + random.NextSingle() * 3);
    }

    protected override void Run()
    {
        // Six boxes move in each step, in turn, so it takes 334 steps until all 2,000 have moved.
        for (int i = 0; i < 6; i++) Stand(standing[(step * 6 + i) % standing.Count]);
        if (step % 5 == 0) Replace(step / 5 % ground.Count);
        // The sine changes its sign about every 314 steps, which sends the two machines to and
        // fro.
        float phase = step++ * 0.01f, speed = MathF.Sin(phase) > 0 ? 1 : -1;
        Work(machines[0], speed, phase);
        Work(machines[1], speed, phase);
        Frame();
    }

    private static void Work(PlainExcavator machine, float speed, float phase)
    {
        machine.Drive(speed, speed);
        PlainExcavator.Turn(machine.Swing, 0.3f);
        PlainExcavator.Turn(machine.Boom, 0.2f * MathF.Cos(phase * 2));
        PlainExcavator.Turn(machine.Stick, 0.2f * MathF.Sin(phase * 2));
    }

    /// <summary>Digs a centimetre and fills it again.</summary>
    private void Replace(int cell)
    {
        // The depth changes only when all 64 cells have had their turn: steps 0 to 319 write the
        // heights of SetUp again, steps 320 to 639 write them 0.01 lower.
        Shape(cell % Cells - Cells / 2, cell / Cells - Cells / 2, step / 5 / ground.Count % 2 * 0.01f);
        ground[cell].SetHeights(heights);
    }

    /// <summary>Listens for blows, as every piece of cargo does for its sound.</summary>
    private sealed class Impact : Component, ICollisionEnter
    {
        public void OnCollisionEnter(Collision collision) { }
    }
}
