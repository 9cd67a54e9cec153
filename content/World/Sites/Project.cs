using Kr.Content.Cargo;
using Kr.Content.World.Buildings;

namespace Kr.Content.World.Sites;

/// <summary>Where a piece of cargo belongs; the yaw is the kit's.</summary>
public readonly record struct Slot(string Cargo, Point At, double Yaw = 0)
{
    public KrPoint Pose => new(GameAxes.Turned(Form.V(At)), Engine.Turn.Euler(0, (float)-Yaw, 0));

    public void Build(Form f) => f.Put(Cargo, At, Yaw);
}

/// <summary>One visit of the player: all that stands when it begins, and the slots to fill.</summary>
public sealed record Step(string Name, Action<Form> Standing, params Slot[] Slots)
{
    /// <summary>What the crew has added since the step before.</summary>
    public Action<Form> ByCrew { get; init; } = static _ => { };
}

/// <summary>A building as it goes up. The origin is the middle of the plot, the street lies towards +z.</summary>
public sealed record Project
{
    /// <summary>The looks of the plot: before any work, beside the work all the while, and afterwards.</summary>
    public required Action<Form> Before { get; init; }

    public required Action<Form> During { get; init; }

    public required Action<Form> After { get; init; }

    /// <summary>The corners (x, z) of what is dug out.</summary>
    public required Flat[] Pit { get; init; }

    public required double PitDepth { get; init; }

    /// <summary>The corners of what is poured.</summary>
    public required Flat[] Pour { get; init; }

    public required double PourFloor { get; init; }

    public required double PourHeight { get; init; }

    public required Step[] Steps { get; init; }

    /// <summary>Everything from the description of the finished building. `method` is one of <see cref="Methods"/>.</summary>
    public static Project Of(Building building, Func<Building, IEnumerable<Step>> method, double plotWidth, double plotDepth,
        double pitDepth = 0.5)
    {
        const double Raft = 0.5, Margin = 1.75, CargoStrip = 5.5;
        // On a shallow plot the building moves back, for cargo is put down along the front.
        double z = Math.Min(0, plotDepth / 2 - CargoStrip - Margin - building.Depth / 2);
        var plot = new Plot(building, plotWidth, plotDepth, z);
        Flat[] pit = Form.Oblong(building.Width + 2 * Margin, building.Depth + 2 * Margin);
        Flat[] pour = Form.Oblong(building.Width + 0.8, building.Depth + 0.8);
        void Foundation(Form f) => f.Use(Paints.Concrete).SolidBlock((pour[0].X, -pitDepth, pour[0].Y), (pour[2].X, 0.03, pour[2].Y));
        Step[] steps =
        [
            new("Dig", f => Falsework.Pegs(f, pit)),
            new("Pour", f => f.At((0, Raft - pitDepth, 0), () => Falsework.Shutter(f, pour, Raft))),
            .. method(building).Select((step, i) => step with
            {
                Standing = Foundation + step.Standing, ByCrew = i == 0 ? Foundation + step.ByCrew : step.ByCrew,
            }),
        ];
        return new()
        {
            Before = plot.Fallow, During = plot.Site, After = plot.Finished,
            Pit = Contour.Moved(0, z, pit), PitDepth = pitDepth, Pour = Contour.Moved(0, z, pour), PourFloor = -pitDepth, PourHeight = Raft,
            Steps = [.. steps.Select(step => new Step(step.Name, f => f.At((0, 0, z), () => step.Standing(f)),
                [.. step.Slots.Select(slot => slot with { At = (slot.At.X, slot.At.Y, slot.At.Z + z) })])
            {
                ByCrew = f => f.At((0, 0, z), () => step.ByCrew(f)),
            })],
        };
    }
}

/// <summary>
/// What has been built so far. The crew sets most pieces of a step beforehand and leaves those nearest to the street to the player.
/// </summary>
internal sealed class Progress
{
    private static readonly Action<Form> nothing = static _ => { };

    private Action<Form> built = nothing, latest = nothing;

    public void Add(Action<Form> work)
    {
        built += work;
        latest += work;
    }

    public void Add(IEnumerable<Slot> pieces) => Add(Pieces(pieces));

    /// <summary>Pieces of cargo in their places, solid as walls.</summary>
    public static Action<Form> Pieces(IEnumerable<Slot> pieces) => f =>
    {
        foreach (Slot piece in pieces)
            f.At(piece.At, () =>
            {
                Good good = Goods.All[piece.Cargo];
                good.Build(f);
                f.Solid((-good.Length / 2, 0, -good.Width / 2), (good.Length / 2, good.Height, good.Width / 2));
            }, piece.Yaw);
    };

    /// <param name="meanwhile">Stands during this step only.</param>
    public Step Step(string name, IEnumerable<Slot> pieces, int share, Action<Form>? meanwhile = null)
    {
        Slot[] all = [.. pieces.OrderByDescending(piece => piece.At.X + piece.At.Z)];
        Add(all.Skip(share));
        var step = new Step(name, built + meanwhile, [.. all.Take(share)]) { ByCrew = latest };
        latest = nothing;
        built += Pieces(step.Slots);
        return step;
    }
}
