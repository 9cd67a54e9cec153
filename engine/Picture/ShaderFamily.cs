namespace Kr.Engine;

/// <summary>A kind of surface the renderer can draw: its shader files and how it behaves.</summary>
internal sealed class ShaderFamily
{
    private static readonly ShaderFamily[] all =
    [
        // Machines, buildings, plants: colour and SurfaceVertex of each vertex say what it is made of.
        new("World", "world.vert", "world.frag") { ReadsValues = false },
        // Pavements and markings: lie on the ground and share its shadows and lamps.
        new("Paving", "world.vert", "world.frag", "FLOOR") { ReadsValues = false, IsGround = true },
        // Machines of many parts in one mesh: see PartedMesh.
        new("Parts", "world.vert", "world.frag", "PARTS")
        {
            ReadsValues = false, MovesVertices = true, IsJoined = true, Thins = true,
        },
        // The same with shoes or slats that travel round a belt: `_VertexDeformationAmount` counts steps.
        new("Belt", "world.vert", "world.frag", "BELT") { MovesVertices = true, Thins = true },
        // Land: each vertex holds the weights of grass, soil, gravel and asphalt.
        new("Ground", "world.vert", "ground.frag", "GROUND") { ReadsValues = false, IsGround = true },
        // A flat grid lifted by a height map, painted by a splat map.
        new("Terrain", "terrain.vert", "ground.frag", "TERRAIN") { MovesVertices = true, IsGround = true },
        // Stones and clods on such a ground.
        new("Litter", "terrain.vert", "ground.frag", "TERRAIN\n#define LITTER") { MovesVertices = true, CastsShadow = false },
        // What a job asks of such a ground, laid over it: heights to dig or fill, or texels that lack a state.
        new("Wanted", "terrain.vert", "wanted.frag", "TERRAIN\n#define WANTED") { MovesVertices = true, CastsShadow = false },
        new("WantedState", "terrain.vert", "wanted.frag", "TERRAIN\n#define WANTED\n#define STATE")
        {
            MovesVertices = true, CastsShadow = false,
        },
        // Roads under repair: each vertex holds the weights of milled bed, rolled asphalt and hot asphalt; none is the old road.
        new("Road", "world.vert", "road.frag", "GROUND") { ReadsValues = false, IsGround = true },
        // What lies on a truck's bed: such a ground that moves, and fades together with the truck.
        new("Load", "terrain.vert", "ground.frag", "TERRAIN\n#define LOAD") { MovesVertices = true, IsGround = true, Thins = true },
        // What lies in a bucket: a small heap of one material, which the main texture names.
        new("Fill", "terrain.vert", "ground.frag", "TERRAIN\n#define LOAD\n#define FILL") { MovesVertices = true, Thins = true },
        // Colour and texture as they are, lit by nothing: ropes, signs, ghosts, sprites.
        new("Unlit", "plain.vert", "plain.frag") { CastsShadow = false },
        // Texture and colour in the light of the world: skid marks, labels, loose sheets.
        new("Lit", "plain.vert", "plain.frag", "LIT"),
        // Loose material on a conveyor belt, whose v runs along it from 0 to 1: it lies between "Start" and "End" and moves with
        // "VertexDeformationAmount".
        new("Conveyor", "plain.vert", "plain.frag", "LIT\n#define CONVEYOR") { MovesVertices = true, CastsShadow = false },
        // One colour in the light of the world, laid on thinly: the mesh only tells by its alpha where there is some.
        new("Paint", "plain.vert", "plain.frag", "LIT\n#define PAINT") { CastsShadow = false },
        // Glows in one colour, pulsing unless DISABLE_PINGPONG_EFFECT is on.
        new("Highlight", "plain.vert", "plain.frag", "HIGHLIGHT") { CastsShadow = false },
        // What isn't done of a mesh whose vertices have a colour for each state: striped until they have the "DoneColor".
        new("Unfinished", "plain.vert", "plain.frag", "UNFINISHED") { CastsShadow = false },
        // Panes seen from the driver's seat; mirrors its own "_CubeMap" when "hasCubeMap" is 1, otherwise what all things mirror.
        new("Window", "plain.vert", "plain.frag", "WINDOW") { CastsShadow = false },
        // Dark patches below things, in pictures whose shaders don't find them by themselves.
        new("Shade", "plain.vert", "plain.frag", "SHADE") { CastsShadow = false },
        // Particles and glares: squares that face the camera.
        new("Sprite", "sprite.vert", "sprite.frag") { CastsShadow = false },
        new("Spark", "sprite.vert", "sprite.frag", "SPARK") { CastsShadow = false },
        new("Rain", "sprite.vert", "sprite.frag", "RAIN") { CastsShadow = false },
        new("Glare", "sprite.vert", "sprite.frag", "GLARE") { CastsShadow = false },
        new("Water", "plain.vert", "water.frag") { CastsShadow = false },
        // Lens flares, over the finished picture.
        new("Quellums", "plain.vert", "flare.frag") { CastsShadow = false },
    ];

    private static readonly HashSet<string> missing = [];

    private ShaderFamily(string name, string vertex, string fragment, string define = "") =>
        (Name, Vertex, Fragment, Define) = (name, vertex, fragment, define);

    public string Name { get; }

    public string Vertex { get; }

    public string Fragment { get; }

    public string Define { get; }

    /// <summary>The vertex shader moves vertices by values of the material, so that shadows need the material too.</summary>
    public bool MovesVertices { get; private init; }

    /// <summary>
    /// False for those whose renderers differ only in what <see cref="Instance"/> holds: they are drawn together whatever else is set.
    /// </summary>
    public bool ReadsValues { get; private init; } = true;

    /// <summary>Each draw shows one thing of many parts, not many copies of one part.</summary>
    public bool IsJoined { get; private init; }

    public bool CastsShadow { get; private init; } = true;

    /// <summary>Machines and what lies in them: they fade to a thin veil.</summary>
    public bool Thins { get; private init; }

    /// <summary>Things that stand about, and may stand before what the player looks at.</summary>
    public bool Fades => Fragment == "world.frag" && !IsGround;

    /// <summary>Things stand on it.</summary>
    public bool IsGround { get; private init; }

    /// <summary>The vertex shader turns squares to the camera, so that back faces must not be left out.</summary>
    public bool IsSprite => Vertex == "sprite.vert";

    public int Index { get; private set; }

    public static ReadOnlySpan<ShaderFamily> All => all;

    public static int Count => all.Length;

    static ShaderFamily()
    {
        for (int i = 0; i < all.Length; i++) all[i].Index = i;
    }

    public static ShaderFamily Find(string shader)
    {
        int slash = shader.IndexOf('/');
        string name = slash < 0 ? shader : shader[..slash];
        foreach (ShaderFamily f in all) if (f.Name == name) return f;
        lock (missing) if (missing.Add(name)) Log.Warning($"There is no shader \"{shader}\": it is drawn like \"World\".");
        return all[0];
    }
}
