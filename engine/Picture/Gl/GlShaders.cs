using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>Compiles the programs, each when it is first needed. One that fails is logged and replaced by a plain one.</summary>
internal sealed class GlShaders(GL gl)
{
    private readonly Dictionary<(int Family, int Part, bool Depth, int Detail), GlProgram> surfaces = [];
    private readonly Dictionary<(string Fragment, string Defines), GlProgram> screens = [];

    /// <summary>What may be needed, beginning with what nearly every scene has.</summary>
    private static readonly (ShaderFamily Family, MeshPart Part, bool Depth)[] usual = FindUsual();

    private static readonly string[] partDefines = ["SOLID", "LEAF", "PANE"];

    private int preparedDetail;

    /// <summary>How many programs have been compiled ahead.</summary>
    public int Prepared { get; private set; }

    /// <summary>All programs that may be needed are there.</summary>
    public bool AreAllPrepared => preparedDetail == PictureSettings.ShaderDetail && Prepared == usual.Length;

    /// <summary>Compiles a program that may be needed later, so that the first puff of smoke does not make the game stutter.</summary>
    public void PrepareNext()
    {
        if (preparedDetail != PictureSettings.ShaderDetail)
        {
            preparedDetail = PictureSettings.ShaderDetail;
            Prepared = 0;
        }
        if (Prepared >= usual.Length) return;
        (ShaderFamily family, MeshPart part, bool depth) = usual[Prepared++];
        if (WorldPicture.LogsShaders)
            Log.Info($"Warming {family.Fragment}, {(depth ? "shadow" : "picture")}, {partDefines[(int)part]} {family.Define}");
        Surface(family, part, depth);
        if (AreAllPrepared && preparedDetail > 1) PrepareWetGround();
    }

    /// <summary>For the first rain, and the hall's floor.</summary>
    private void PrepareWetGround()
    {
        if (WorldPicture.LogsShaders) Log.Info("Warming wet.frag");
        Screen("wet.frag", isLit: true);
        Screen("wet.frag", isLit: true, defines: "#define LAY\n");
    }

    /// <summary>Leaves and panes are parts of meshes that say in each vertex what they are made of.</summary>
    private static (ShaderFamily, MeshPart, bool)[] FindUsual()
    {
        var found = new List<(ShaderFamily, MeshPart, bool)>();
        foreach (ShaderFamily family in ShaderFamily.All)
        {
            found.Add((family, MeshPart.Solid, false));
            if (family.CastsShadow) found.Add((family, MeshPart.Solid, true));
            if (family.Fragment != "world.frag") continue;
            found.Add((family, MeshPart.Leaves, false));
            found.Add((family, MeshPart.Leaves, true));
            found.Add((family, MeshPart.Glass, false));
        }
        return [.. found];
    }

    public GlProgram Surface(ShaderFamily family, MeshPart part, bool depth)
    {
        int kind = depth && !family.MovesVertices && family.Vertex == "world.vert" ? 0 : family.Index;
        var key = (kind, (int)part, depth, PictureSettings.ShaderDetail);
        if (surfaces.TryGetValue(key, out GlProgram? program)) return program;
        string defines = $"#define {partDefines[(int)part]}\n" + (family.Define.Length > 0 ? $"#define {family.Define}\n" : "");
        program = depth
            ? Link(family.Vertex, "depth.frag", defines + "#define DEPTH\n", isLit: false)
            : Link(family.Vertex, family.Fragment, defines, isLit: true);
        return surfaces[key] = program;
    }

    /// <summary>A program that covers the whole picture or draws sprites.</summary>
    public GlProgram Screen(string fragment, bool isLit = false, string vertex = "screen.vert", string defines = "")
    {
        var key = (fragment, defines);
        return screens.TryGetValue(key, out GlProgram? program) ? program : screens[key] = Link(vertex, fragment, defines, isLit);
    }

    private GlProgram Link(string vertex, string fragment, string defines, bool isLit)
    {
        string head = $"#version 330 core\n#define DETAIL {PictureSettings.ShaderDetail}\n{defines}{Read("frame")}";
        string vertexText = head + Read(vertex), fragmentText = head + (isLit ? Read("light") : "") + Read(fragment);
        uint id = gl.CreateProgram();
        uint v = Compile(ShaderType.VertexShader, vertexText, vertex);
        uint f = Compile(ShaderType.FragmentShader, fragmentText, fragment);
        gl.AttachShader(id, v);
        gl.AttachShader(id, f);
        gl.LinkProgram(id);
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0) Log.Error($"Shader {vertex} + {fragment}: {gl.GetProgramInfoLog(id)}");
        gl.DetachShader(id, v); // otherwise the program keeps their texts and all that was made of them
        gl.DetachShader(id, f);
        gl.DeleteShader(v);
        gl.DeleteShader(f);
        return new GlProgram(gl, id, vertexText + fragmentText);
    }

    private uint Compile(ShaderType type, string text, string name)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0) return shader;
        Log.Error($"Shader {name} does not compile and is drawn in one colour: {gl.GetShaderInfoLog(shader)}");
        gl.ShaderSource(shader, type == ShaderType.VertexShader
            ? "#version 330 core\nlayout(location = 0) in vec3 aPosition; uniform mat4 uView; void main() { gl_Position = uView * "
                + "vec4(aPosition, 1.0); }"
            : "#version 330 core\nout vec4 oColour; void main() { oColour = vec4(0.6, 0.6, 0.6, 1.0); }");
        gl.CompileShader(shader);
        return shader;
    }

    private static string Read(string name)
    {
        using Stream? file = typeof(GlShaders).Assembly.GetManifestResourceStream(name + ".glsl");
        if (file is null) return "";
        using var reader = new StreamReader(file);
        return reader.ReadToEnd();
    }
}
