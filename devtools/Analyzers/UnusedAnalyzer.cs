/*
 * Reports each operation that uses a symbol marked by itself or by something it stands in, unless
 * the code around it is marked too. Begin makes one cache of answers per compilation and hands it
 * to Test, which finds the symbol an operation uses and asks IsMarked about both sides. For
 * fields, IsSet first decides whether the operation writes.
 */
using System.Collections.Concurrent;
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace DevTools.Analyzers;

/// <summary>
/// Finds uses of what is marked as [Unused], so that the mark can be believed. What is marked itself may use it, and a field may be read:
/// it has its first value for ever.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class UnusedAnalyzer : DiagnosticAnalyzer
{
    private const string Mark = "UnusedAttribute";

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rules.UnusedRule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(Begin);
    }

    private static void Begin(CompilationStartAnalysisContext context)
    {
        // Operations are tested on several threads at once, so the cache must be concurrent. It
        // lives only as long as its compilation, as do the symbols in it.
        var known = new ConcurrentDictionary<ISymbol, bool>(SymbolEqualityComparer.Default);
        context.RegisterOperationAction(c => Test(c, known), OperationKind.Invocation, OperationKind.MethodReference,
            OperationKind.PropertyReference, OperationKind.FieldReference, OperationKind.EventReference, OperationKind.ObjectCreation);
    }

    private static void Test(OperationAnalysisContext context, ConcurrentDictionary<ISymbol, bool> known)
    {
        // The field case must stand before the member case: a field reference is a member
        // reference as well, and would otherwise be reported when only read.
        ISymbol? used = context.Operation switch
        {
            IInvocationOperation call => call.TargetMethod,
            IObjectCreationOperation creation => creation.Type,
            IFieldReferenceOperation field => IsSet(field) ? field.Field : null,
            IMemberReferenceOperation reference => reference.Member,
            _ => null,
        };
        if (used == null || !IsMarked(used.OriginalDefinition, known) || IsMarked(context.ContainingSymbol, known)) return;
        context.ReportDiagnostic(Diagnostic.Create(Rules.UnusedRule, context.Operation.Syntax.GetLocation(), used.Name));
    }

    /// <summary>
    /// Writing a part of a struct writes the field that holds it. In place.X = 1 the parent of
    /// place is the reference to X, which is assigned, so place counts as set; if place held a
    /// class, it would only be read.
    /// </summary>
    private static bool IsSet(IOperation field) => field.Parent switch
    {
        IAssignmentOperation assignment => assignment.Target == field,
        ITupleOperation { Parent: IDeconstructionAssignmentOperation swap } several => swap.Target == several,
        IIncrementOrDecrementOperation => true,
        IArgumentOperation argument => argument.Parameter?.RefKind is RefKind.Ref or RefKind.Out,
        IFieldReferenceOperation part => field.Type is { IsValueType: true } && IsSet(part),
        _ => false,
    };

    /// <summary>Whether the thing itself or what it stands in has the mark.</summary>
    private static bool IsMarked(ISymbol? symbol, ConcurrentDictionary<ISymbol, bool> known)
    {
        if (symbol is null or INamespaceSymbol) return false;
        if (known.TryGetValue(symbol, out bool isMarked)) return isMarked;
        // An accessor asks its property or event, anything else what contains it, up to the
        // namespace. A method without the mark in a marked class is therefore marked.
        isMarked = symbol.GetAttributes().Any(static attribute => attribute.AttributeClass?.Name == Mark)
            || IsMarked((symbol as IMethodSymbol)?.AssociatedSymbol ?? symbol.ContainingSymbol, known);
        known[symbol] = isMarked;
        return isMarked;
    }
}
