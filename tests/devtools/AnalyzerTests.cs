/*
 * Compiles short C# snippets in memory and runs one Roslyn analyzer over each, to check what it
 * reports and what it lets pass. FindIn sets a statement into Frame and hands it to Find, which
 * gives the source a file name and calls FindInFiles. That compiles the sources, insists that they
 * have no errors and returns the analyzer's messages. The tests compare the text or the number of
 * these messages, so each case is a snippet with its expected outcome.
 */
using System.Collections.Immutable;
using DevTools.Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Devtools.Tests;

/// <summary>Each rule is tried on single statements: those it must find, and those that look alike and are right.</summary>
public sealed class AnalyzerTests
{
    /// <summary>
    /// The runtime lists the assemblies the test process may load as one string of paths. Compiling
    /// against the same list lets the snippets use the engine's types as well as the platform's.
    /// </summary>
    private static readonly MetadataReference[] References =
    [
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Select(path => MetadataReference.CreateFromFile(path)),
    ];

    /// <summary>
    /// Lamp is a Component and implements both interfaces, while the plain Record implements ISaved
    /// alone. So an IMenu here is surely a component and an ISaved may not be, which the cases
    /// below rely on.
    /// </summary>
    private const string Frame = """
        using System.Collections.Generic;
        using System.Linq;
        using Kr.Engine;
        interface IMenu { int Size { get; } }
        interface ISaved { int Size { get; } }
        class Lamp : Component, IMenu, ISaved
        {
            public int Size { get; set; } public Lamp Next; [AliveOrNull] public Lamp Lit => Next.OrNull();
        }
        class Record : ISaved { public int Size { get; set; } }
        class Tried
        {
            int a, b; SceneObject thing; Lamp lamp; IMenu menu; ISaved saved; Mesh mesh; Record record; List<Lamp> lamps;
            Tried(int first, int second) { CONSTRUCTOR }
            void Try() { STATEMENT }
        }
        """;

    private static Task<string[]> Find(DiagnosticAnalyzer analyzer, string code) => FindInFiles(analyzer, ("Tried.cs", code));

    private static async Task<string[]> FindInFiles(DiagnosticAnalyzer analyzer, params (string Name, string Code)[] files)
    {
        // The path goes into the syntax tree because the split-class cases are told apart by their
        // file names.
        var compilation = CSharpCompilation.Create("Tried", files.Select(file => CSharpSyntaxTree.ParseText(file.Code, path: file.Name)),
            References, new(OutputKind.DynamicallyLinkedLibrary));
        // A snippet with a type error could yield no finding for the wrong reason and let a test
        // for silence pass. Warnings are let through, since Frame has many fields that a case
        // leaves alone.
        Assert.Empty(compilation.GetDiagnostics().Where(d => d.Severity == DiagnosticSeverity.Error));
        ImmutableArray<Diagnostic> found = await compilation.WithAnalyzers([analyzer]).GetAnalyzerDiagnosticsAsync();
        return [.. found.Select(d => d.GetMessage())];
    }

    private static Task<string[]> FindIn(DiagnosticAnalyzer analyzer, string statement, string constructor = "") =>
        Find(analyzer, Frame.Replace("STATEMENT", statement).Replace("CONSTRUCTOR", constructor));

    /// <summary>
    /// Single demands exactly one message per statement. Lit is marked AliveOrNull, so a pattern on
    /// it needs no second test, whereas the plain field lamp does need one in the cases further
    /// down.
    /// </summary>
    [Theory]
    [InlineData("thing?.SetActive(true);", "'?.' takes a destroyed SceneObject")]
    [InlineData("var t = thing ?? new SceneObject(\"\");", "'??' takes a destroyed SceneObject")]
    [InlineData("lamp ??= new Lamp();", "'??=' takes a destroyed Lamp")]
    [InlineData("if (lamp is null) a = 1;", "'is null' takes a destroyed Lamp")]
    [InlineData("if (lamp is not null) a = 1;", "'is not null' takes a destroyed Lamp")]
    [InlineData("if (lamp is { } found) a = found.Size;", "'is { }' takes a destroyed Lamp")]
    [InlineData("if (lamp.Lit is { } found && found) a = 1;", "leave out the second test of found")]
    [InlineData("if (lamp is { Size: 3 }) a = 1;", "'is { }' takes a destroyed Lamp")]
    [InlineData("a = lamp switch { null => 1, _ => 2 };", "'is null' takes a destroyed Lamp")]
    [InlineData("a = lamps.FirstOrDefault()?.Size ?? 0;", "'?.' takes a destroyed Lamp")]
    [InlineData("if (menu is null) a = 1;", "destroyed IMenu for a living one: test with 'IsAlive()'")]
    public async Task ATestThatADestroyedObjectPassesIsFound(string statement, string message) =>
        Assert.Contains(message, Assert.Single(await FindIn(new SceneNullAnalyzer(), statement)));

    /// <summary>
    /// These mirror the cases above with one thing changed: a second test after the pattern, a
    /// source that gives no destroyed object, or a type that isn't a component, such as saved
    /// beside menu.
    /// </summary>
    [Theory]
    [InlineData("if (lamp == null || thing != null || lamp) a = 1;")]
    [InlineData("if (lamp is { } found && found) a = 1;")]
    [InlineData("if (a == 1 && lamp is { } found && found && b == 2) a = 1;")]
    [InlineData("if (a == 1 || lamp is not { } found || !found || b == 2) a = 1;")]
    [InlineData("a = thing.Get<Lamp>()?.Size ?? 0;")] // a look-up gives no destroyed one
    [InlineData("if (thing.FindChild(\"lamp\") is { } found) a = 1;")]
    [InlineData("a = lamp.Lit?.Size ?? 0;")]
    [InlineData("if (lamp.OrNull() is not { } found || found.Size == 3) a = 1;")]
    [InlineData("if (menu.IsAlive()) a = 1;")]
    [InlineData("a = saved?.Size ?? 0;")] // plain objects implement it, too
    [InlineData("if (record is null || mesh is null || lamps is null) a = 1;")]
    [InlineData("if (menu is Lamp found && found) a = 1;")]
    public async Task ATestThatKnowsDestroyedObjectsIsRight(string statement) =>
        Assert.Empty(await FindIn(new SceneNullAnalyzer(), statement));

    /// <summary>
    /// The count is per assignment, not per element. A swap reads its own targets on the right and
    /// passes; in a constructor (first, second) passes, but (first, 2) is found because of the
    /// literal.
    /// </summary>
    [Theory]
    [InlineData("(a, b) = (1, 2);", "", 1)]
    [InlineData("(lamp.Size, a) = (b, 2);", "", 1)]
    [InlineData("var (c, d) = (1, 2);", "", 1)]
    [InlineData("", "(a, b) = (first, 2);", 1)]
    [InlineData("(a, b) = (b, a);", "", 0)]
    [InlineData("(a, b) = (b, a + b);", "", 0)]
    [InlineData("var (c, d) = (a, b) switch { (1, _) => (1, 2), _ => (3, 4) };", "", 0)]
    [InlineData("", "(a, b) = (first, second);", 0)]
    public async Task TuplesAreForSwapsAndConstructors(string statement, string constructor, int expected) =>
        Assert.Equal(expected, (await FindIn(new TupleAssignmentAnalyzer(), statement, constructor)).Length);

    [Fact]
    public async Task LinesEndAtColumn140()
    {
        // The slashes and the blank make three columns, so 3 + 137 = 140 just fits and one more x
        // gives 141. With \r counted as a column, the two fitting lines would be found too and
        // Single would fail.
        string fits = "// " + new string('x', 137), tooLong = fits + "x";
        Assert.Contains("141 columns", Assert.Single(await Find(new LineLengthAnalyzer(), $"{fits}\r\n{tooLong}\r\n{fits}")));
    }

    /// <summary>
    /// A pair of small parts gives one finding, not one for each part. The other rows differ from
    /// the first in the file names or in what the second part holds, here a nested enum.
    /// </summary>
    [Theory]
    [InlineData("Crane.cs", "int a;", "Crane.Hook.cs", "int b;", 1)]
    [InlineData("Crane.Model.cs", "int a;", "Crane.Rig.cs", "int b;", 0)]
    [InlineData("Crane.cs", "int a;", "Crane.Unused.cs", "int b;", 0)]
    [InlineData("Crane.cs", "int a;", "Crane.Kind.cs", "enum Kind { Tower }", 0)]
    public async Task ASmallClassLiesInOneFile(string first, string ofFirst, string second, string ofSecond, int faults)
    {
        string[] found = await FindInFiles(new SplitClassAnalyzer(),
            (first, $"partial class Crane {{ {ofFirst} }}"), (second, $"partial class Crane {{ {ofSecond} }}"));
        Assert.Equal(faults, found.Length);
    }

    [Fact]
    public async Task ALargeClassMayBeSplit()
    {
        // Taken from the analyzer, so the test follows when the limit changes. MaxLines line
        // breaks make the second part span MaxLines + 1 lines, while the first stays on one.
        string lines = new('\n', SplitClassAnalyzer.MaxLines);
        Assert.Empty(await FindInFiles(new SplitClassAnalyzer(),
            ("Crane.cs", "partial class Crane { int a; }"), ("Crane.Hook.cs", $"partial class Crane {{ {lines} int b; }}")));
    }

    /// <summary>
    /// Each use counts by itself: a tuple that writes two marked fields gives 2, and so does
    /// creating a Toy and calling its method. Reading a marked field gives none.
    /// </summary>
    [Theory]
    [InlineData("Play();", 1)]
    [InlineData("speed = 3;", 1)]
    [InlineData("place.X = 3;", 1)]
    [InlineData("Take(ref speed);", 1)]
    [InlineData("(speed, place) = (3, default);", 2)]
    [InlineData("new Toy().Roll();", 2)]
    [InlineData("float faster = speed + place.X;", 0)] // its first value
    [InlineData("other.free = 3;", 0)]
    [InlineData("Work();", 0)]
    public async Task WhatIsMarkedAsUnusedIsNotUsed(string statement, int faults)
    {
        // With two dollar signs a single brace is plain text and a double one opens the hole. Play
        // uses marked members in its own body, yet the row for Work expects 0: uses inside a
        // marked method don't count.
        string[] found = await Find(new UnusedAnalyzer(), $$"""
            class UnusedAttribute : System.Attribute;
            [Unused] class Toy { public void Roll() { } }
            class Tried
            {
                [Unused] float speed; [Unused] System.Numerics.Vector2 place; [Unused] Tried other; float free;
                [Unused] void Play() { Play(); new Toy().Roll(); speed = 2; }
                void Work() { }
                void Take(ref float value) { }
                void Try() { {{statement}} }
            }
            """);
        Assert.Equal(faults, found.Length);
    }
}
