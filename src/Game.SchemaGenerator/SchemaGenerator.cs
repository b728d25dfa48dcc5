using System;
using System.IO;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Game.SchemaGenerator;

/// <summary>Turns each table named *.schema into the states, events and listeners that it describes.</summary>
[Generator]
public sealed class SchemaGenerator : IIncrementalGenerator
{
    static readonly DiagnosticDescriptor badLine = new(
        "SCHEMA1", "Unreadable line in a schema table", "{0}", "Schema", DiagnosticSeverity.Error, true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var tables = context.AdditionalTextsProvider
            .Where(static file => file.Path.EndsWith(".schema", StringComparison.Ordinal))
            .Select(static (file, cancel) => (file.Path, Text: file.GetText(cancel)));
        context.RegisterSourceOutput(tables, static (output, table) => Generate(output, table.Path, table.Text!));
    }

    static void Generate(SourceProductionContext output, string path, SourceText text)
    {
        var schema = new Schema(Path.GetFileNameWithoutExtension(path));
        foreach (var line in text.Lines)
        {
            try
            {
                schema.Read(line.ToString());
            }
            catch (FormatException error)
            {
                var place = Location.Create(path, line.Span, text.Lines.GetLinePositionSpan(line.Span));
                output.ReportDiagnostic(Diagnostic.Create(badLine, place, error.Message));
            }
        }
        output.AddSource($"{schema.Name}Schema.g.cs", SourceText.From(new Source(schema).ToString(), Encoding.UTF8));
    }
}
