/*
 * Describes the diagnostics that the analyzers report, each built by Make from an id, a title and
 * a message. An analyzer lists its descriptors as supported and fills the numbered places of the
 * message when it reports. The order of those arguments must therefore match the text here.
 */
using Microsoft.CodeAnalysis;

namespace DevTools.Analyzers;

/// <summary>The project's own rules. Whether a rule is an error is decided in .editorconfig.</summary>
public static class Rules
{
    public const string SceneNull = "GW0001";
    public const string TupleAssignment = "GW0002";
    public const string LineLength = "GW0003";
    public const string SplitClass = "GW0004";
    public const string Unused = "GW0005";
    public const string TestedTwice = "GW0006";

    /// <summary>
    /// {0} is the test as written, such as "?.", and {1} the name of the tested type.
    /// </summary>
    public static readonly DiagnosticDescriptor SceneNullRule = Make(SceneNull, "A destroyed object equals null",
        "'{0}' takes a destroyed {1} for a living one: test with '==', '!=' or 'if (thing)'");

    /// <summary>
    /// Shares its id with SceneNullRule, so one setting governs both. Only the advice differs, as
    /// interfaces are to be tested with IsAlive().
    /// </summary>
    public static readonly DiagnosticDescriptor SceneInterfaceNullRule = Make(SceneNull, "A destroyed object equals null",
        "'{0}' takes a destroyed {1} for a living one: test with 'IsAlive()'");

    public static readonly DiagnosticDescriptor TupleAssignmentRule = Make(TupleAssignment, "One assignment a statement",
        "Assign one value a statement; tuples are for swaps and for constructors that store their parameters");

    /// <summary>
    /// The title names the limit as fixed text, while the message gets it from
    /// LineLengthAnalyzer.MaxColumns. Change both together.
    /// </summary>
    public static readonly DiagnosticDescriptor LineLengthRule = Make(LineLength, "Lines end at column 140",
        "This line is {0} columns long; wrap it at {1}");

    public static readonly DiagnosticDescriptor SplitClassRule = Make(SplitClass, "A small class lies in one file",
        "{0} has only {1} lines in {2} files: join them");

    public static readonly DiagnosticDescriptor UnusedRule = Make(Unused, "What is used has no [Unused]",
        "{0} is marked as [Unused]: take the mark off, as it is used here");

    /// <summary>
    /// {0} is the variable that the pattern declares.
    /// </summary>
    public static readonly DiagnosticDescriptor TestedTwiceRule = Make(TestedTwice, "What is alive or null is tested once",
        "This is alive or null: leave out the second test of {0}");

    /// <summary>
    /// Each rule starts as an enabled warning in the same category.
    /// </summary>
    private static DiagnosticDescriptor Make(string id, string title, string message) =>
        new(id, title, message, "Groundwork", DiagnosticSeverity.Warning, isEnabledByDefault: true);
}
