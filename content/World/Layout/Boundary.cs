using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>
/// Shows where the player's country ends: a fence along its edge, a sign now and then, and a block across each road that leads out.
/// </summary>
internal static class Boundary
{
    public const string Fence = "BoundaryFence", Sign = "BoundarySign";

    /// <summary>Metres from the unseen wall to the fence before it, and from there to the blocks and signs.</summary>
    private const float FromWall = 1.3f, FromFence = 0.6f;

    private const float Piece = 4;

    /// <summary>Metres to either side of the fence where nothing grows.</summary>
    private const float Clearing = 0.7f;

    /// <summary>Pieces of fence from one sign to the next.</summary>
    private const int BetweenSigns = 20;

    public static void Mark(Lots lots, Network network)
    {
        Oblong edge = Plan.Playable.Grown(-FromWall);
        Vector2[] corners =
            [new(edge.West, edge.South), new(edge.West, edge.North), new(edge.East, edge.North), new(edge.East, edge.South)];
        for (int i = 0; i < corners.Length; i++) MarkSide(lots, corners[i], corners[(i + 1) % corners.Length]);
        foreach (Roadway road in network.Roads.Where(static road => road.Kind != RoadKind.Drive))
            Block(lots, road, edge.Grown(-2 * FromFence));
    }

    /// <summary>From corner to corner, with the country to the right. There is none in the water.</summary>
    private static void MarkSide(Lots lots, Vector2 from, Vector2 to)
    {
        int pieces = (int)(Vector2.Distance(from, to) / Piece);
        Vector2 along = Vector2.Normalize(to - from);
        bool isEndDry = IsDry(lots.Ground.On(from));
        for (int i = 0; i < pieces; i++)
        {
            Vector2 start = Vector2.Lerp(from, to, (float)i / pieces);
            Vector2 end = Vector2.Lerp(from, to, (i + 1f) / pieces);
            bool isStartDry = isEndDry;
            isEndDry = IsDry(lots.Ground.On(end));
            if (!isStartDry || !isEndDry) continue;
            lots.Run(Fence, start, end);
            lots.Take(start, along, new(0, -Clearing, Piece, Clearing), Lots.Use.Garden);
            Vector2 before = start + Line.Right(along) * FromFence;
            if (i % BetweenSigns == BetweenSigns / 2 && lots.Ground.EdgesAt(before).Built > 1) lots.Put(Sign, before, along);
        }
    }

    /// <summary>A fence that can be taken away again, for the borders of parts of the country that are still closed.</summary>
    public static void Close(SceneObject border, Vector2[] corners)
    {
        const int PiecesInOne = 25;
        for (int corner = 1; corner < corners.Length; corner++)
        {
            Vector3[] posts = PostsBetween(corners[corner - 1], corners[corner]);
            bool[] firm = Array.ConvertAll(posts, CanStand);
            bool[] stands = [.. firm.Skip(1).Zip(firm, static (to, from) => from && to)];
            IEnumerable<int> pieces = Enumerable.Range(0, stands.Length)
                .Where(i => stands[i] && !IsAlone(stands, i) && !IsOnRoad(posts[i]));
            foreach (int[] some in pieces.Chunk(PiecesInOne)) PutFence(border, posts, some);
        }
    }

    private static Vector3[] PostsBetween(Vector2 from, Vector2 to)
    {
        var posts = new Vector3[(int)MathF.Ceiling(Vector2.Distance(from, to) / Piece) + 1];
        for (int i = 0; i < posts.Length; i++) posts[i] = Layout.Shared.Ground.On(Vector2.Lerp(from, to, (float)i / (posts.Length - 1)));
        return posts;
    }

    /// <summary>One mesh for many pieces. The first goes from the first post to the second.</summary>
    private static void PutFence(SceneObject border, Vector3[] posts, int[] pieces)
    {
        Item item = Stock.Get(Fence);
        var mesher = new Mesher();
        foreach (int i in pieces)
        {
            Vector3 from = posts[i], to = posts[i + 1];
            var piece = new Thing(item, from, Turn.Look(to - from), new(1, 1, Vector3.Distance(from, to) / Piece), Vector3.One);
            mesher.Append(item.Look.Near, piece.Matrix, piece.Tint);
        }
        Mesh fence = mesher.Finish("border");
        new SceneObject("Fence", border).Add<MeshRenderer>(made =>
        {
            made.Mesh = fence;
            made.Material = Models.Material;
            made.EndDistance = 320;
        });
    }

    /// <summary>There are none in water, and none on a cliff, which is a border itself.</summary>
    private static bool CanStand(Vector3 post) => IsDry(post) && !IsCliff(post);

    /// <summary>A block closes the road.</summary>
    private static bool IsOnRoad(Vector3 post) => Layout.Shared.Ground.EdgesAt(post.OnMap()).Built < 0;

    /// <summary>On a ledge between two cliffs, a single piece would look forgotten.</summary>
    private static bool IsAlone(bool[] stands, int i) => !(i > 0 && stands[i - 1]) && !(i + 1 < stands.Length && stands[i + 1]);

    private static bool IsCliff(Vector3 post)
    {
        const float Steep = 0.9f;
        return Layout.Shared.Ground.SlopeAt(post.OnMap()) > Steep;
    }

    private static bool IsDry(Vector3 place) => place.Y >= Plan.WaterLevel + 0.3f;

    private static void Block(Lots lots, Roadway road, Oblong within)
    {
        const float Step = 0.5f;
        for (float along = Step; along < road.Line.Length; along += Step)
        {
            bool wasWithin = within.Contains(road.Line.At(along - Step));
            if (wasWithin == within.Contains(road.Line.At(along))) continue;
            Vector2 outwards = road.Line.Ahead(along) * (wasWithin ? 1 : -1);
            lots.Put("RoadBlock", road.Line.At(along), Line.Right(outwards));
        }
    }

    /// <summary>Posts and two rails, the upper one striped, 4 m along x.</summary>
    public static void BuildFence(Form f)
    {
        f.Use(WoodPale);
        foreach (double x in new[] { 0, 2 }) f.Block((x - 0.06, -0.5, -0.06), (x + 0.06, 1.2, 0.06));
        f.Block((0, 0.5, 0.06), (Piece, 0.62, 0.1));
        for (int i = 0; i < 4; i++) f.Use(i % 2 == 0 ? FrameWhite : ShopRed).Block((i, 0.96, 0.06), (i + 1, 1.1, 0.1));
        f.Solid((0, 0, -0.1), (Piece, 1.2, 0.1));
    }

    public static void BuildSign(Form f)
    {
        foreach (double x in new[] { -0.7, 0.7 }) f.Use(WoodPale).SolidBlock((x - 0.05, -0.4, -0.05), (x + 0.05, 2.1, 0.05));
        f.Use(FrameDark).Block((-0.95, 1.3, 0.05), (0.95, 2.1, 0.08)).Use(TownSignYellow).Sheet(-0.9, 1.35, 0.9, 2.05, 0.085).Use(FrameDark)
            .Words("DISTRICT BOUNDARY", (0, 1.7, 0.09), 0.2, 1.6);
    }
}
