/*
 * Wraps one linked shader program and feeds its uniforms. The constructor asks GL for the active
 * uniforms, gives the engine's own samplers and blocks fixed places, and turns the rest into slots
 * holding a location, a value id and a default. For a draw, Apply walks these slots, looks values
 * up and skips plain ones that the program still holds from last time. Use has to come before
 * SetView, Bind, Cover and Apply, because GL sets uniforms on whichever program is in use.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>A linked shader program. Its uniforms find their values by name in renderer, material and globals, in this order.</summary>
internal sealed unsafe partial class GlProgram
{
    /// <summary>Units below this belong to the engine's own textures.</summary>
    public const int FirstMaterialUnit = 8;

    private readonly GL gl;
    private readonly uint id;
    private readonly List<Slot> slots = [];
    /// <summary>
    /// A name the program lacks is cached too, as -1, which GL ignores when a uniform is set.
    /// </summary>
    private readonly Dictionary<string, int> locations = [];
    private readonly int view;
    /// <summary>
    /// The reference reveals a swapped object, the version a change inside the same one. As
    /// lastMaterial starts as null, the first Apply sets every slot.
    /// </summary>
    private ShaderValues? lastMaterial, lastRenderer;
    private int lastMaterialVersion, lastRendererVersion, lastGlobalsVersion = -1, lastKeywords;

    /// <summary>A number whose name is all capitals is a keyword: 1 while it is enabled.</summary>
    private readonly record struct Slot(int Location, int Value, UniformType Type, Vector4 Default, int Unit, string? Keyword);

    public GlProgram(GL gl, uint id, string source)
    {
        (this.gl, this.id) = (gl, id);
        view = gl.GetUniformLocation(id, "uView");
        // Uniform1 writes to the program in use, so this precedes the loop and the Unit calls.
        gl.UseProgram(id);
        int unit = FirstMaterialUnit;
        for (uint i = 0, count = (uint)gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms); i < count; i++)
        {
            string name = gl.GetActiveUniform(id, i, out _, out UniformType type);
            int at = gl.GetUniformLocation(id, name);
            // Members of uniform blocks are active too but have no location; they come back as -1
            // and get no slot.
            if (at < 0 || IsOwn(name)) continue;
            bool isTexture = IsSampler(type);
            // Bark_At, for example, takes the placement that belongs to Bark: the last three
            // characters are cut off.
            ShaderValue value = name.EndsWith("_At", StringComparison.Ordinal)
                ? ShaderValues.PlacementOf(name[..^3])
                : ShaderValue.Of(name);
            // A digit or small letter rules a keyword out: WET_SAND is one, WET2 is looked up as
            // an ordinary number.
            bool isKeyword = type == UniformType.Float && name.All(c => char.IsUpper(c) || c == '_');
            slots.Add(new(at, value.Id, type, DefaultOf(name, source), isTexture ? unit : -1, isKeyword ? name : null));
            // Units count up from 8 in the order GL lists the samplers. Once is enough, since the
            // program keeps the number.
            if (isTexture) gl.Uniform1(at, unit++);
        }
        // These numbers must match the code that binds the textures: GlSky.Bind uses unit 0,
        // GlShadows.Bind unit 3.
        Unit("uSky", 0);
        Unit("uPaint", 1);
        Unit("uBumps", 2);
        Unit("uShadows", 3);
        Unit("uLightMaps", 4);
        Unit("uWorldLight", 5);
        Unit("uAround", 6);
        Unit("uCover", 7);
        Block("Frame", 0);
        Block("Surfaces", 1);
        Block("Parts", 2);
    }

    /// <summary>The engine's own uniforms begin with a small u and a capital letter.</summary>
    private static bool IsOwn(string name) => name.Length > 1 && name[0] == 'u' && char.IsUpper(name[1]);

    private static bool IsSampler(UniformType type) =>
        type is UniformType.Sampler2D or UniformType.Sampler2DArray or UniformType.SamplerCube or UniformType.Sampler3D;

    /// <summary>Defaults stand in the shader behind the declaration: "//= 1 1 1 1".</summary>
    private static Vector4 DefaultOf(string name, string source)
    {
        // The declaration must fit closely, with single spaces and nothing between name and
        // semicolon; the first match in the joined vertex and fragment text wins.
        Match found = Regex.Match(source, @$"uniform \w+ {Regex.Escape(name)}; *//= *([-\d. ]+)");
        if (!found.Success) return name.EndsWith("_At", StringComparison.Ordinal) ? new(1, 1, 0, 0) : default;
        // The zeros fill up short lists: "//= 1 0.5" gives (1, 0.5, 0, 0).
        float[] n = [.. found.Groups[1].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(s => float.Parse(s, CultureInfo.InvariantCulture)), 0, 0, 0];
        return new(n[0], n[1], n[2], n[3]);
    }

    public void Use() => gl.UseProgram(id);

    public void SetView(in Matrix4x4 toClip)
    {
        // No transposing: Matrix4x4 stores rows for row vectors, which GL reads as columns for
        // column vectors, so uView * position comes out right.
        fixed (Matrix4x4* m = &toClip) gl.UniformMatrix4(view, 1, false, (float*)m);
    }

    /// <summary>For the few programs that the engine feeds by hand.</summary>
    public int this[string uniform] =>
        locations.TryGetValue(uniform, out int known) ? known : locations[uniform] = gl.GetUniformLocation(id, uniform);

    /// <summary>Lets a sampler of the program in use read a flat texture.</summary>
    public void Bind(string sampler, int unit, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.Uniform1(this[sampler], unit);
    }

    /// <summary>Draws over the whole target with the program in use.</summary>
    public void Cover()
    {
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        PictureStatistics.DrawCalls++;
    }

    private void Unit(string sampler, int unit)
    {
        int at = gl.GetUniformLocation(id, sampler);
        // The compiler drops samplers that a shader does not use; their location is -1.
        if (at >= 0) gl.Uniform1(at, unit);
    }

    private void Block(string name, uint binding)
    {
        uint index = gl.GetUniformBlockIndex(id, name);
        // uint.MaxValue is GL's answer for a block that the program does not have.
        if (index != uint.MaxValue) gl.UniformBlockBinding(id, index, binding);
    }

    /// <summary>Sets what differs from the last draw with this program.</summary>
    public void Apply(Material material, ShaderValues? renderer, GlTextures textures)
    {
        if (slots.Count == 0) return;
        ShaderValues own = material.Values, globals = ShaderGlobals.Values;
        int keywords = material.KeywordVersion + ShaderGlobals.Version;
        // Compared before the fields below are overwritten. One difference makes all plain slots
        // be set again, not just the changed one.
        bool isSame = keywords == lastKeywords && ReferenceEquals(own, lastMaterial) && own.Version == lastMaterialVersion
            && globals.Version == lastGlobalsVersion
            && ReferenceEquals(renderer, lastRenderer) && (renderer is null || renderer.Version == lastRendererVersion);
        lastMaterial = own;
        lastMaterialVersion = own.Version;
        lastGlobalsVersion = globals.Version;
        lastRenderer = renderer;
        lastRendererVersion = renderer?.Version ?? 0;
        lastKeywords = keywords;
        foreach (Slot slot in slots)
        {
            // Textures are bound even when nothing changed: units belong to the context, not the
            // program, so another program's draw may have replaced them.
            if (slot.Unit >= 0)
            {
                if (!TryFind(slot.Value, renderer, own, out Texture? texture)) texture = null;
                textures.Bind(slot.Unit, texture, slot.Type);
            }
            else if (isSame) continue;
            else if (slot.Keyword is { } keyword)
                gl.Uniform1(slot.Location, material.IsEnabled(keyword) || ShaderGlobals.IsEnabled(keyword) ? 1f : 0f);
            else SetValue(slot, renderer, own);
        }
    }

    /// <summary>
    /// The first holder of the id wins. With no renderer values the search begins at the material.
    /// </summary>
    private static bool TryFind(int id, ShaderValues? renderer, ShaderValues material, out Texture? texture) =>
        renderer is not null && renderer.TryGet(id, out texture) || material.TryGet(id, out texture)
        || ShaderGlobals.Values.TryGet(id, out texture);

    private void SetValue(Slot slot, ShaderValues? renderer, ShaderValues material)
    {
        if (slot.Type == UniformType.FloatMat4)
        {
            // A matrix found nowhere becomes the identity; slot.Default has only four numbers and
            // is not used here.
            if (!(renderer is not null && renderer.TryGet(slot.Value, out Matrix4x4 m)) && !material.TryGet(slot.Value, out m)
                && !ShaderGlobals.Values.TryGet(slot.Value, out m)) m = Matrix4x4.Identity;
            gl.UniformMatrix4(slot.Location, 1, false, (float*)&m);
            return;
        }
        if (!(renderer is not null && renderer.TryGet(slot.Value, out Vector4 v)) && !material.TryGet(slot.Value, out v)
            && !ShaderGlobals.Values.TryGet(slot.Value, out v)) v = slot.Default;
        // A type not listed here is left as it is, so it keeps the value it got at linking.
        switch (slot.Type)
        {
            case UniformType.Float: gl.Uniform1(slot.Location, v.X); break;
            case UniformType.FloatVec2: gl.Uniform2(slot.Location, v.X, v.Y); break;
            case UniformType.FloatVec3: gl.Uniform3(slot.Location, v.X, v.Y, v.Z); break;
            case UniformType.FloatVec4: gl.Uniform4(slot.Location, v.X, v.Y, v.Z, v.W); break;
            // The cast cuts off the fraction: 2.7 is sent as 2, and 0.9 turns a bool off.
            case UniformType.Int or UniformType.Bool: gl.Uniform1(slot.Location, (int)v.X); break;
        }
    }
}
